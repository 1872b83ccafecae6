import { INTERRUPTION_REASON, type RecordingInterruption } from '@/services/visits/records'
import type { LiveVisit, TakeStep } from './records'

/**
 * A session that goes on on another device says so among its interruptions, as one that takes no time. The device before
 * may be out of reach and still record. Once it is back, it reads there that it has to give way.
 */
export const isTakeover = ({ reason }: Pick<RecordingInterruption, 'reason'>) =>
  reason === INTERRUPTION_REASON.APP_RESTARTED_MID_VISIT

const lastTakeover = ({ recordingInterruptions }: LiveVisit) =>
  recordingInterruptions.findLast(isTakeover)?.startedAt

/** What was stored has just brought the news. */
export const isTakenOver = (live: LiveVisit, before: LiveVisit) =>
  live.visitId === before.visitId &&
  live.saved !== before.saved &&
  lastTakeover(live) !== lastTakeover(before)

export const takeoverSteps = <Taken>(take: TakeStep<Taken>) => ({
  markTakenOver: () =>
    take(({ recordingInterruptions }, now) => {
      const at = new Date(now).toISOString()
      const takeover = {
        startedAt: at,
        resumedAt: at,
        reason: INTERRUPTION_REASON.APP_RESTARTED_MID_VISIT,
      }
      return {
        recordingInterruptions: [...recordingInterruptions, takeover],
        recordingInterruptionsDirty: true,
      }
    }),
})
