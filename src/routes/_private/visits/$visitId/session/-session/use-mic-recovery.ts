import { useEffect, useEffectEvent, useRef, useState } from 'react'
import {
  getMicPermissionGuidance,
  MIC_PERMISSION_ACTION,
  MIC_PERMISSION_CAUSE,
  reloadToAskForMic,
  reportMicNoticeShown,
  reportMicRecovered,
  tryOpenMicrophone,
  watchMicPermission,
  type MicNoticeTrigger,
  type MicPermissionAction,
  type MicPermissionCause,
} from '@/services/microphone'

export interface MicRecoveryOptions {
  cause: MicPermissionCause
  trigger: MicNoticeTrigger
  /** A grant was noticed. */
  onAllowed: () => unknown
  /** The clinician says that the microphone is allowed, and it is. */
  onContinue: () => unknown
}

/** The way back from a blocked microphone: what helps in this browser, and what happens once it has helped. */
export function useMicRecovery({ cause, trigger, onAllowed, onContinue }: MicRecoveryOptions) {
  const guidance = getMicPermissionGuidance(cause)
  const { action } = guidance
  const [isStillBlocked, setStillBlocked] = useState(false)
  const isRecovering = useRef(false)

  /** A grant and a press often come together: the session goes on once. */
  async function recover(reported: MicPermissionAction, goOn: () => unknown) {
    if (isRecovering.current) return
    isRecovering.current = true
    reportMicRecovered(reported)
    try {
      await goOn()
    } finally {
      isRecovering.current = false
    }
  }

  // A reload that helps is reported by the page that comes after it.
  const withoutReload = action === MIC_PERMISSION_ACTION.RELOAD ? MIC_PERMISSION_ACTION.STEPS : action

  useEffect(() => reportMicNoticeShown({ cause, action, trigger }), [cause, action, trigger])
  const noticeGrant = useEffectEvent(() => recover(withoutReload, onAllowed))
  useEffect(
    () => watchMicPermission(() => void noticeGrant(), cause === MIC_PERMISSION_CAUSE.SYSTEM),
    [cause],
  )

  async function continueIfAllowed() {
    const { isOpen } = await tryOpenMicrophone()
    setStillBlocked(!isOpen)
    if (isOpen) await recover(withoutReload, onContinue)
  }

  return {
    ...guidance,
    isStillBlocked,
    askAgain: reloadToAskForMic,
    continueIfAllowed,
    recoverWithElement: () => recover(MIC_PERMISSION_ACTION.ELEMENT, onAllowed),
  }
}
export type MicRecovery = ReturnType<typeof useMicRecovery>
