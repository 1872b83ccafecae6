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

const isNewTakeover = (live: LiveVisit, before: LiveVisit) =>
  live.visitId === before.visitId && lastTakeoverAt(live) !== lastTakeoverAt(before)

/** What was stored has just brought the news. */
export const isTakenOver = (live: LiveVisit, before: LiveVisit) =>
  live.saved !== before.saved && isNewTakeover(live, before)

/** This page has just said that it goes on with the session. */
export const hasTakenOver = (live: LiveVisit, before: LiveVisit) =>
  live.saved === before.saved && isNewTakeover(live, before)

export const isHeard = ({ transcriptionStatus }: Pick<LiveVisit, 'transcriptionStatus'>) =>
  transcriptionStatus === LIVE_TRANSCRIPTION_STATUS.RUNNING

const hasMoreWords = (live: LiveVisit, before: LiveVisit) =>
  live.transcript.length > before.transcript.length || live.duration > before.duration

/** What was stored has just brought something of a recording that is not this page's own. */
export const hasHeardOfOther = (live: LiveVisit, before: LiveVisit) =>
  live.visitId === before.visitId &&
  live.saved !== before.saved &&
  (hasMoreWords(live, before) || live.recordingInterruptions !== before.recordingInterruptions)

/** They are words or minutes that this page has not heard, although it records. */
export const isRecordedTwice = (live: LiveVisit, before: LiveVisit) =>
  isHeard(live) && hasHeardOfOther(live, before) && hasMoreWords(live, before)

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
