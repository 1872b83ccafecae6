import type { InterruptionReason } from '@/services/visits/records'
import type { LiveVisit, Step, TakeStep } from './records'

export const WITHOUT_FAULTS = {
  sessionInterrupted: false,
  saveFailureLocked: false,
  transcriptionUnavailable: false,
}

export const hasOpenInterruption = ({ recordingInterruptions }: Pick<LiveVisit, 'recordingInterruptions'>) =>
  recordingInterruptions.at(-1)?.resumedAt === null

export function closeOpenInterruption(live: LiveVisit, now: number): Partial<LiveVisit> {
  const last = live.recordingInterruptions.at(-1)
  if (!last || !hasOpenInterruption(live)) return {}
  const closed = { ...last, resumedAt: new Date(now).toISOString() }
  return { recordingInterruptions: [...live.recordingInterruptions.slice(0, -1), closed] }
}

/** A second fault before the recording goes on belongs to the same interruption, but the screens speak of it. */
export const interrupt =
  (reason: InterruptionReason, micAccessDenied: boolean): Step =>
  (live, now) => ({
    sessionInterrupted: true,
    latestFault: reason,
    micAccessDenied,
    ...(!hasOpenInterruption(live) && {
      recordingInterruptions: [
        ...live.recordingInterruptions,
        { startedAt: new Date(now).toISOString(), resumedAt: null, reason },
      ],
    }),
  })

export const faultSteps = <Taken>(take: TakeStep<Taken>) => ({
  /** Here, or because another window goes on: nobody waits for this one any more. */
  markPausedOnPurpose: () => take(() => ({ sessionInterrupted: false })),

  lockOnSaveFailure: () => take(() => ({ saveFailureLocked: true })),
  clearSaveFailureLock: () => take(() => ({ saveFailureLocked: false })),
  lockOnTranscriptionUnavailable: () => take(() => ({ transcriptionUnavailable: true })),
})
