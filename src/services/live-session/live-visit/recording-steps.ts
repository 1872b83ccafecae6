import { LIVE_TRANSCRIPTION_STATUS, type LiveTranscriptionStatus } from '@/services/transcription/records'
import { isLiveVisitStatus, VISIT_STATUS } from '@/services/visits/records'
import type { Steps } from './events'
import { closeOpenInterruption, WITHOUT_FAULTS } from './fault-steps'
import type { LiveVisit } from './records'
import { liveDurationSeconds, recordedUntil } from './records'

const NOT_COMPLETING = { completionInProgress: false, endedCall: null }

/** The running time goes into the duration. */
const stoppedClock = (live: LiveVisit, now: number) => ({
  duration: liveDurationSeconds(live, now),
  recordingStartedAt: null,
  audioHeardAt: null,
})

const paused = (live: LiveVisit, now: number) => ({
  ...stoppedClock(live, now),
  visitStatus: VISIT_STATUS.Paused,
})

const recording = (live: LiveVisit, now: number) => ({
  ...stoppedClock(live, now),
  ...WITHOUT_FAULTS,
  ...closeOpenInterruption(live, now),
  visitStatus: VISIT_STATUS.InProgress,
  recordingStartedAt: now,
  reportedInterruptions: [],
})

/** A visit is recorded exactly while the engine says so. Time in which it connects is not recorded time. */
function followEngine(live: LiveVisit, status: LiveTranscriptionStatus, now: number): Partial<LiveVisit> {
  const { RUNNING, CONNECTING, RECONNECTING } = LIVE_TRANSCRIPTION_STATUS
  if (!isLiveVisitStatus(live.visitStatus)) return {}
  if (status === RUNNING) return recording(live, now)
  return status === CONNECTING || status === RECONNECTING ? stoppedClock(live, now) : paused(live, now)
}

export const recordingSteps: Steps<
  | 'started'
  | 'transcriptionStatusChanged'
  | 'completionBegan'
  | 'completionFailed'
  | 'ended'
  | 'endRefused'
  | 'audioHeard'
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
  transcriptionStatusChanged: (live, { status }, now) => ({
    transcriptionStatus: status,
    ...followEngine(live, status, now),
  }),

  completionBegan: (_, { endedCall }) => ({ completionInProgress: true, endedCall }),
  // The engine has stopped for it.
  completionFailed: (live, _, now) => ({
    ...(isLiveVisitStatus(live.visitStatus) && paused(live, now)),
    ...NOT_COMPLETING,
  }),
  ended: (live, _, now) => ({
    ...WITHOUT_FAULTS,
    ...stoppedClock(live, now),
    ...NOT_COMPLETING,
    visitStatus: VISIT_STATUS.Completed,
    livePreviewEnded: false,
  }),

  endRefused: (live, _, now) => paused(live, now),

  // What the clock has jumped by since the last audio was not recorded.
  audioHeard: (live, _, now) => {
    const { recordingStartedAt } = live
    if (recordingStartedAt === null) return {}
    return { audioHeardAt: now, recordingStartedAt: recordingStartedAt + now - recordedUntil(live, now) }
  },
  quietHeard: ({ recordingStats: stats }, { seconds }) =>
    stats ? { recordingStats: { ...stats, quietSeconds: stats.quietSeconds + seconds } } : {},
  reconnected: (live, _, now) => ({
    ...closeOpenInterruption(live, now),
    sessionInterrupted: false,
    recordingStats: live.recordingStats && {
      ...live.recordingStats,
      reconnectCount: live.recordingStats.reconnectCount + 1,
    },
  }),
}
