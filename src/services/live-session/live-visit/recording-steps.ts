import { VISIT_STATUS } from '@/services/visits'
import type { Steps } from './events'
import { closeOpenInterruption, WITHOUT_FAULTS } from './fault-steps'
import { paused, stoppedClock } from './recording-clock'

const NOT_COMPLETING = { completionInProgress: false, endedCall: null }

export const recordingSteps: Steps<
  | 'started'
  | 'paused'
  | 'resumed'
  | 'completionBegan'
  | 'completionFailed'
  | 'ended'
  | 'clockStarted'
  | 'clockStopped'
  | 'quietHeard'
  | 'reconnected'
> = {
  started: () => ({
    ...WITHOUT_FAULTS,
    visitStatus: VISIT_STATUS.InProgress,
    livePreviewEnded: false,
    reportedInterruptions: [],
    recordingStats: { quietSeconds: 0, reconnectCount: 0 },
  }),
  paused: (live, _, now) => paused(live, now),
  resumed: (live, _, now) => ({
    ...WITHOUT_FAULTS,
    ...closeOpenInterruption(live, now),
    ...stoppedClock(live, now),
    visitStatus: VISIT_STATUS.InProgress,
    recordingStartedAt: live.completionInProgress ? null : now,
    reportedInterruptions: [],
  }),

  completionBegan: (_, { endedCall }) => ({ completionInProgress: true, endedCall }),
  completionFailed: () => NOT_COMPLETING,
  ended: (live, _, now) => ({
    ...WITHOUT_FAULTS,
    ...stoppedClock(live, now),
    ...NOT_COMPLETING,
    visitStatus: VISIT_STATUS.Completed,
    livePreviewEnded: false,
  }),

  // The engine still runs for a moment after a pause, and while the last audio goes out at the end.
  clockStarted: (live, _, now) => {
    const isRecording = live.visitStatus === VISIT_STATUS.InProgress && !live.completionInProgress
    return isRecording ? { recordingStartedAt: live.recordingStartedAt ?? now } : {}
  },
  clockStopped: (live, _, now) => stoppedClock(live, now),

  quietHeard: ({ recordingStats: stats }, { seconds }) =>
    stats ? { recordingStats: { ...stats, quietSeconds: stats.quietSeconds + seconds } } : {},
  reconnected: ({ recordingStats: stats }) =>
    stats ? { recordingStats: { ...stats, reconnectCount: stats.reconnectCount + 1 } } : {},
}
