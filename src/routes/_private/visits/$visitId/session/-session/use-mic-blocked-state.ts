import { useEffect, useState } from 'react'
import {
  probeMicOnVisitOpen,
  useBlockedStartStore,
  type MicNoticeTrigger,
  type MicPermissionCause,
} from '@/services/microphone'
import { IS_DESKTOP_APP } from '@/utils/client-environment'

interface MicBlockedFacts {
  visitId: number
  isPending: boolean
  /** By the clinician, not by a fault. */
  isPaused: boolean
  isTelehealth: boolean
  /** The recording once stopped because the microphone was refused, and has not gone on since. */
  hasOpenMicDenial: boolean
  /** Starts or resumes the session. */
  onContinue: () => unknown
}

/** Tells before the first word that the browser refuses the microphone. The desktop shell does so itself. */
export function useMicBlockedState({
  visitId,
  isPending,
  isPaused,
  isTelehealth,
  hasOpenMicDenial,
  onContinue,
}: MicBlockedFacts) {
  const [readyVisitId, setReadyVisitId] = useState<number | null>(null)
  const [probedCause, clearProbe] = useProbedCause(isPending || isPaused, isPaused && hasOpenMicDenial)
  const { blockedStart: anyBlockedStart, clear: clearBlockedStart } = useBlockedStartStore()
  const blockedStart = isPending && anyBlockedStart?.visitId === visitId ? anyBlockedStart : null
  const isReady = isPending && readyVisitId === visitId && !blockedStart
  const continuesOnGrant = blockedStart !== null && !isTelehealth

  function handleAllowed() {
    if (continuesOnGrant) return onContinue()
    clearProbe()
    clearBlockedStart()
    if (isPending) setReadyVisitId(visitId)
    return undefined
  }

  /** For a call, the clinician still says at the start how the patient is heard. */
  function handleManualContinue() {
    return isPending && isTelehealth ? handleAllowed() : onContinue()
  }

  const cause: MicPermissionCause | null = isReady ? null : (blockedStart?.cause ?? probedCause)
  const trigger: MicNoticeTrigger =
    isPaused && hasOpenMicDenial ? 'interrupted' : blockedStart ? 'start' : 'visit_opened'
  const continuation = isPending ? 'start' : 'resume'
  return {
    cause,
    trigger,
    continuation,
    manualContinuation: isPending && isTelehealth ? 'ready' : continuation,
    continuesOnGrant,
    isReady,
    handleAllowed,
    handleManualContinue,
  } as const
}

function useProbedCause(isIdle: boolean, probesWhenGranted: boolean) {
  const [cause, setCause] = useState<MicPermissionCause | null>(null)
  useEffect(() => {
    if (IS_DESKTOP_APP || !isIdle) return undefined
    let isCurrent = true
    void probeMicOnVisitOpen(probesWhenGranted).then((found) => {
      if (isCurrent) setCause(found)
    })
    return () => {
      isCurrent = false
      setCause(null)
    }
  }, [isIdle, probesWhenGranted])
  return [cause, () => setCause(null)] as const
}
