/*
 * Works out the next state of a visit from the current one, an event and the time, without
 * touching the store.
 */
import type { EventOf, EventType, Steps } from './events'
import { faultSteps } from './fault-steps'
import { notesSteps } from './notes-steps'
import { openVisit } from './open-visit'
import { otherWindowSteps } from './other-window-steps'
import { INITIAL_LIVE_VISIT_STATE, type LiveVisit } from './records'
import { recordingSteps } from './recording-steps'
import { transcriptSteps } from './transcript-steps'

const steps: Steps<EventType> = {
  opened: (live, { visit, engine }, now) => openVisit(live, visit, engine, now),
  // The initial state has to be complete: a field missing from it would survive the merge in
  // `nextLiveVisit`.
  left: () => INITIAL_LIVE_VISIT_STATE,
  ...recordingSteps,
  ...transcriptSteps,
  ...faultSteps,
  ...notesSteps,
  ...otherWindowSteps,
}

/** What becomes of the visit being recorded when something happens to it. */
export function nextLiveVisit<Type extends EventType>(
  live: LiveVisit,
  event: EventOf<Type> & { type: Type },
  now: number,
): LiveVisit {
  // Fields the step leaves out keep their value and their reference.
  return { ...live, ...steps[event.type](live, event, now) }
}
