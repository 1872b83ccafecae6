import type { Steps } from './events'
import type { LiveVisit } from './records'
import { paused } from './recording-clock'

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
  | 'interruptionReported'
  | 'interruptionsSaved'
  | 'interruptionsLoaded'
  | 'savingFailed'
  | 'savingRecovered'
  | 'transcriptionRefused'
> = {
  // A second fault before the recording goes on belongs to the same interruption.
  interrupted: (live, { reason, micAccessDenied }, now) =>
    hasOpenInterruption(live)
      ? { sessionInterrupted: true }
      : {
          sessionInterrupted: true,
          micAccessDenied,
          recordingInterruptions: [
            ...live.recordingInterruptions,
            { startedAt: new Date(now).toISOString(), resumedAt: null, reason },
          ],
          recordingInterruptionsDirty: true,
        },
  interruptionReported: ({ reportedInterruptions }, { key }) => ({
    reportedInterruptions: [...reportedInterruptions, key],
  }),

  // One that began while the list was on its way still has to be saved.
  interruptionsSaved: ({ recordingInterruptions }, { interruptions }) =>
    interruptions === recordingInterruptions ? { recordingInterruptionsDirty: false } : {},
  interruptionsLoaded: (_, { interruptions }) => ({
    recordingInterruptions: interruptions,
    recordingInterruptionsDirty: false,
  }),

  savingFailed: (live, _, now) => ({ ...paused(live, now), saveFailureLocked: true }),
  savingRecovered: () => ({ saveFailureLocked: false }),
  transcriptionRefused: (live, _, now) => ({ ...paused(live, now), transcriptionUnavailable: true }),
}
