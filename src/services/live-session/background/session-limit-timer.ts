import { useEffect, useEffectEvent, useState } from 'react'
import { useEntitlements } from '@/services/users'
import { isRunningVisitStatus } from '@/services/visits/records'
import { useLiveVisitId, useVisitStatus } from '../live-visit/live-visit-hooks'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { useHasLiveVisit } from '../live-visit/recording-guards'
import { liveDurationSeconds } from '../live-visit/records'

/** How long the visit being recorded may become; null without a limit. Fixed when the visit goes live. */
export function useMaxSessionSeconds(): number | null {
  const { data: entitlements } = useEntitlements()
  const visitId = useLiveVisitId()
  const isLive = useHasLiveVisit()
  const [limit, setLimit] = useState<{ visitId: number | null; seconds: number | null } | null>(null)

  if (!isLive && limit) setLimit(null)
  if (isLive && entitlements && limit?.visitId !== visitId) {
    setLimit({ visitId, seconds: entitlements.maxSessionSeconds })
  }
  return isLive ? (limit?.seconds ?? null) : null
}

/** Calls back when the visit has recorded so many seconds. A pause stops the count, and so does a computer that sleeps. */
export function useSessionLimitTimer(seconds: number | null, onReached: () => void) {
  const reached = useEffectEvent(onReached)
  const isRecording = isRunningVisitStatus(useVisitStatus())
  useEffect(() => {
    if (seconds === null || !isRecording) return undefined
    let timer: ReturnType<typeof setTimeout>
    function look(limitSeconds: number) {
      const secondsLeft = limitSeconds - liveDurationSeconds(getLiveVisitState())
      if (secondsLeft > 0) timer = setTimeout(look, secondsLeft * 1_000, limitSeconds)
      else reached()
    }
    look(seconds)
    return () => clearTimeout(timer)
  }, [seconds, isRecording])
}
