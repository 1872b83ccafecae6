import { useNavigate } from '@tanstack/react-router'
import { useEffect, useEffectEvent } from 'react'
import { toast } from 'sonner'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { t } from '@/i18n'
import { LIVE_TRANSCRIPTION_STATUS } from '@/services/transcription/records'
import { isLiveVisitStatus, VISIT_STOP_REASON, VISIT_TYPE } from '@/services/visits/records'
import type { EndedCall } from '@desktop/bridge-records'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import type { LiveVisit } from '../live-visit/records'
import { useUpdateVisit } from '../visit-changes/update-visit'
import { completeVisit } from './complete-visit'
import { showEndFailed } from './queued-completion'
import { useCompleteVisit } from './use-complete-visit'

/** A visit in trouble is for the clinician to end: what it still holds could get lost. */
const canAutoEndLiveVisit = (live: LiveVisit) =>
  isLiveVisitStatus(live.visitStatus) &&
  !live.completionInProgress &&
  !live.saveFailureLocked &&
  !live.sessionInterrupted &&
  live.transcriptionStatus !== LIVE_TRANSCRIPTION_STATUS.RECONNECTING &&
  live.visitConfig.visitType !== VISIT_TYPE.Dictation

interface AutoEnd {
  endedCall?: EndedCall
  /** Ends this visit or none. */
  expectedVisitId?: number
}

/** Ends the visit because its call has ended. True when it did. */
export function useAutoEndLiveVisit() {
  const endVisit = useCompleteVisit()
  return async ({ endedCall, expectedVisitId }: AutoEnd = {}): Promise<boolean> => {
    const live = getLiveVisitState()
    const { visitId } = live
    if (visitId === null || (expectedVisitId ?? visitId) !== visitId || !canAutoEndLiveVisit(live))
      return false
    try {
      await endVisit({ visitId, endedCall, stopReason: VISIT_STOP_REASON.AutoEndCallFinished })
      return true
    } catch {
      showEndFailed()
      return false
    }
  }
}

/** The shell notices the end of a call that was held in another application. */
export function useDesktopCallEndedAutoEnd() {
  const autoEndLiveVisit = useAutoEndLiveVisit()
  const onCallEnded = useEffectEvent(async (endedCall: EndedCall) => {
    if (await autoEndLiveVisit({ endedCall })) desktopBridge()?.focusMainWindow()
  })
  useEffect(() => desktopBridge()?.onCallEnded((endedCall) => void onCallEnded(endedCall)), [])
}

export function canEndLiveVisit() {
  const { visitId, visitStatus, completionInProgress, saveFailureLocked } = getLiveVisitState()
  return visitId !== null && isLiveVisitStatus(visitStatus) && !completionInProgress && !saveFailureLocked
}

/** Ends the visit from outside its session page and opens it. True once the backend has it. */
export function useEndLiveVisit() {
  const { mutateAsync: updateVisit } = useUpdateVisit()
  const navigate = useNavigate()
  return async (): Promise<boolean> => {
    const { visitId } = getLiveVisitState()
    if (visitId === null || !canEndLiveVisit()) return false
    try {
      await completeVisit({ visitId, updateVisit })
      await navigate({ to: '/visits/$visitId', params: { visitId: String(visitId) } })
      return true
    } catch {
      toast.error(t('browserExtension.call.endError'))
      return false
    }
  }
}
