import {
  isNoteConflict,
  isNoteGenerationInProgress,
  isStoredTranscriptEmpty,
  isTranscriptNotReadyForNote,
  isTranscriptValidationError,
} from './failures'

/** What a request for the first note of a visit has come to. */
export type FirstNoteOutcome =
  /** Another page has it written. */
  | 'waitForOther'
  | 'nothingSaid'
  /** The transcript comes first. */
  | 'notReady'
  /** There may be a note already. */
  | 'lookForNote'
  | 'failed'

export function firstNoteOutcome(error: unknown, triesLeft: number): FirstNoteOutcome {
  if (error === undefined) return 'lookForNote'
  if (isNoteGenerationInProgress(error) && triesLeft > 0) return 'waitForOther'
  if (isStoredTranscriptEmpty(error) || isTranscriptValidationError(error)) return 'nothingSaid'
  if (isTranscriptNotReadyForNote(error)) return 'notReady'
  return isNoteConflict(error) ? 'lookForNote' : 'failed'
}
