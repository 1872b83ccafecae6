import { LIVE_TRANSCRIPTION_STATUS, type LiveTranscriptionStatus } from '@/services/transcription/records'
import { isLiveVisitStatus, VISIT_STATUS } from '@/services/visits/records'
import type { EndedCall } from '@desktop/bridge-records'
import { closeOpenInterruption, WITHOUT_FAULTS } from './fault-steps'
import { liveDurationSeconds, recordedUntil, type LiveVisit, type TakeStep } from './records'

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

/** To know each second that audio comes is enough. What the clock has jumped by since the last was not recorded. */
function hearAudio(live: LiveVisit, now: number): Partial<LiveVisit> {
  const { recordingStartedAt, audioHeardAt } = live
  const isNews = audioHeardAt === null || Math.abs(now - audioHeardAt) >= 1_000
  if (recordingStartedAt === null || !isNews) return live
  return { audioHeardAt: now, recordingStartedAt: recordingStartedAt + now - recordedUntil(live, now) }
}

export const recordingSteps = <Taken>(take: TakeStep<Taken>) => ({
  startVisit: () =>
    take(() => ({
      ...WITHOUT_FAULTS,
      visitStatus: VISIT_STATUS.InProgress,
      livePreviewEnded: false,
      reportedInterruptions: [],
      recordingStats: { quietSeconds: 0, reconnectCount: 0 },
    })),
  /** Whether it records is the engine's to tell; the visit follows. */
  setTranscriptionStatus: (status: LiveTranscriptionStatus) =>
    take((live, now) => ({ transcriptionStatus: status, ...followEngine(live, status, now) })),

  beginCompletion: (endedCall: EndedCall | null = null) =>
    take(() => ({ completionInProgress: true, endedCall })),
  /** The engine has stopped for it. */
  abortCompletion: () =>
    take((live, now) => ({
      ...(isLiveVisitStatus(live.visitStatus) && paused(live, now)),
      ...NOT_COMPLETING,
    })),
  endVisit: () =>
    take((live, now) => ({
      ...WITHOUT_FAULTS,
      ...stoppedClock(live, now),
      ...NOT_COMPLETING,
      visitStatus: VISIT_STATUS.Completed,
      livePreviewEnded: false,
    })),
  /** The backend did not take the end after all. */
  reopenVisit: () => take(paused),

  /** Told with every piece of audio. */
  hearAudio: () => take(hearAudio),
  addQuietSeconds: (seconds: number) =>
    take(({ recordingStats: stats }) =>
      stats ? { recordingStats: { ...stats, quietSeconds: stats.quietSeconds + seconds } } : {},
    ),
  countReconnect: () =>
    take((live, now) => ({
      ...closeOpenInterruption(live, now),
      sessionInterrupted: false,
      recordingStats: live.recordingStats && {
        ...live.recordingStats,
        reconnectCount: live.recordingStats.reconnectCount + 1,
      },
    })),
})
