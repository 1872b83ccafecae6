import { faultSteps } from './fault-steps'
import { notesSteps } from './notes-steps'
import { otherWindowSteps } from './other-window-steps'
import type { TakeStep } from './records'
import { recordingSteps } from './recording-steps'
import { takeoverSteps } from './takeover-steps'
import { transcriptSteps } from './transcript-steps'

/** What can happen to the visit being recorded, and what becomes of it then. */
export const liveVisitSteps = <Taken>(take: TakeStep<Taken>) => ({
  ...recordingSteps(take),
  ...transcriptSteps(take),
  ...faultSteps(take),
  ...takeoverSteps(take),
  ...notesSteps(take),
  ...otherWindowSteps(take),
})
