import { useSyncExternalStore } from 'react'
import { liveDurationSeconds, useLiveVisitStore } from '@/services/live-session'
import { formatDurationHms } from '@/utils/times/duration-text'

function watchDuration(look: () => void) {
  const timer = setInterval(look, 1_000)
  const unsubscribe = useLiveVisitStore.subscribe(look)
  return () => {
    clearInterval(timer)
    unsubscribe()
  }
}

const readDuration = () => liveDurationSeconds(useLiveVisitStore.getState())

/** The recorded time, drawn anew each second while it grows. */
export function useLiveDuration() {
  const duration = useSyncExternalStore(watchDuration, readDuration)
  return { duration, formattedDuration: formatDurationHms(duration) }
}
