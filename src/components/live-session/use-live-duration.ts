import { useEffect, useState } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { liveDurationSeconds, useLiveVisitStore } from '@/services/live-session'
import { formatDurationHms } from '@/utils/duration-text'

/** The recorded time, drawn anew each second while it grows. */
export function useLiveDuration() {
  const clock = useLiveVisitStore(
    useShallow(({ duration, recordingStartedAt }) => ({ duration, recordingStartedAt })),
  )
  const startedAt = clock.recordingStartedAt
  const [now, setNow] = useState(Date.now)

  useEffect(() => {
    if (startedAt === null) return undefined
    const timer = setInterval(() => setNow(Date.now()), 1_000)
    return () => clearInterval(timer)
  }, [startedAt])

  // A clock that has just started is ahead of the last tick.
  const duration = liveDurationSeconds(clock, Math.max(now, startedAt ?? 0))
  return { duration, formattedDuration: formatDurationHms(duration) }
}
