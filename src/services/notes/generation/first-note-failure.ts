import {
  isNoteConflict,
  isNoteGenerationInProgress,
  isStoredTranscriptEmpty,
  isTranscriptNotReadyForNote,
  isTranscriptValidationError,
} from './failures'

/** What follows when the first note of a visit was not written. */
type FirstNoteFailure =
  /** Another page has it written. */
  | 'waitForOther'
  | 'nothingSaid'
  /** The transcript comes first. */
  | 'notReady'
  /** There may be a note already. */
  | 'lookForNote'
  | 'failed'

export function firstNoteFailure(error: unknown, triesLeft: number): FirstNoteFailure {
  if (isNoteGenerationInProgress(error) && triesLeft > 0) return 'waitForOther'
  if (isStoredTranscriptEmpty(error) || isTranscriptValidationError(error)) return 'nothingSaid'
  if (isTranscriptNotReadyForNote(error)) return 'notReady'
  return isNoteConflict(error) ? 'lookForNote' : 'failed'
}
