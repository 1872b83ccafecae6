import { VISIT_STATUS } from '@/services/visits'
import { liveDurationSeconds, type LiveVisit } from './records'

/** The running time goes into the duration. */
export const stoppedClock = (live: LiveVisit, now: number) => ({
  duration: liveDurationSeconds(live, now),
  recordingStartedAt: null,
})

export const paused = (live: LiveVisit, now: number) => ({
  ...stoppedClock(live, now),
  visitStatus: VISIT_STATUS.Paused,
})
