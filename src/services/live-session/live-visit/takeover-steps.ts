import { LIVE_TRANSCRIPTION_STATUS } from '@/services/transcription/records'
import { INTERRUPTION_REASON, type RecordingInterruption } from '@/services/visits/records'
import type { LiveVisit, TakeStep } from './records'

/**
 * One device records a session. Whichever goes on with it says so among its interruptions, as one that takes no time. All
 * others that are still heard read there that they have to give way, also after they were out of reach: the latest one
 * counts. So does one that finds out that another one records beside it, and of two that ask at once only the first
 * gives way.
 */
export const isTakeover = ({ reason }: Pick<RecordingInterruption, 'reason'>) =>
  reason === INTERRUPTION_REASON.APP_RESTARTED_MID_VISIT

/** 0 as long as the session has stayed on one device. */
export const lastTakeoverAt = ({ recordingInterruptions }: Pick<LiveVisit, 'recordingInterruptions'>) =>
  Math.max(0, ...recordingInterruptions.filter(isTakeover).map(({ startedAt }) => Date.parse(startedAt)))

export const isHeard = ({ transcriptionStatus }: Pick<LiveVisit, 'transcriptionStatus'>) =>
  transcriptionStatus === LIVE_TRANSCRIPTION_STATUS.RUNNING

/** What a page has just learned of who records its session. */
type TakeoverNews =
  /** This page has said that it goes on with it. */
  | 'takenOverHere'
  /** All else was stored by another device: that it goes on with the session, */
  | 'takenOver'
  /** words or minutes that this page has not heard, although it records, */
  | 'recordedTwice'
  /** or something else of its recording. */
  | 'recordedMore'

export function takeoverNews(live: LiveVisit, before: LiveVisit): TakeoverNews | null {
  if (live.visitId !== before.visitId) return null
  const isStored = live.saved !== before.saved
  if (lastTakeoverAt(live) !== lastTakeoverAt(before)) return isStored ? 'takenOver' : 'takenOverHere'
  if (!isStored) return null
  if (live.transcript.length > before.transcript.length || live.duration > before.duration)
    return isHeard(live) ? 'recordedTwice' : 'recordedMore'
  return live.recordingInterruptions === before.recordingInterruptions ? null : 'recordedMore'
}

export const takeoverSteps = <Taken>(take: TakeStep<Taken>) => ({
  markTakenOver: () =>
    take((live, now) => {
      // The clock of the device before may be ahead.
      const at = new Date(Math.max(now, lastTakeoverAt(live) + 1)).toISOString()
      const takeover = {
        startedAt: at,
        resumedAt: at,
        reason: INTERRUPTION_REASON.APP_RESTARTED_MID_VISIT,
      }
      return { recordingInterruptions: [...live.recordingInterruptions, takeover] }
    }),
})
