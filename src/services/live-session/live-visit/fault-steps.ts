import type { Steps } from './events'
import type { LiveVisit } from './records'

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
  return {
    recordingInterruptions: [...live.recordingInterruptions.slice(0, -1), closed],
    recordingInterruptionsDirty: true,
  }
}

export const faultSteps: Steps<
  | 'interrupted'
  | 'pausedOnPurpose'
  | 'interruptionReported'
  | 'interruptionsSaved'
  | 'savingFailed'
  | 'savingRecovered'
  | 'transcriptionRefused'
> = {
  // A second fault before the recording goes on belongs to the same interruption, but the screens speak of it.
  interrupted: (live, { reason, micAccessDenied }, now) => ({
    sessionInterrupted: true,
    latestFault: reason,
    micAccessDenied,
    ...(!hasOpenInterruption(live) && {
      recordingInterruptions: [
        ...live.recordingInterruptions,
        { startedAt: new Date(now).toISOString(), resumedAt: null, reason },
      ],
      recordingInterruptionsDirty: true,
    }),
  }),
  // Here, or because another window goes on: nobody waits for this one any more.
  pausedOnPurpose: () => ({ sessionInterrupted: false }),
  interruptionReported: ({ reportedInterruptions }, { key }) => ({
    reportedInterruptions: [...reportedInterruptions, key],
  }),

  // An interruption that began while the list was on its way still has to be saved.
  interruptionsSaved: ({ recordingInterruptions }, { interruptions }) =>
    interruptions === recordingInterruptions ? { recordingInterruptionsDirty: false } : {},

  savingFailed: () => ({ saveFailureLocked: true }),
  savingRecovered: () => ({ saveFailureLocked: false }),
  transcriptionRefused: () => ({ transcriptionUnavailable: true }),
}
