import {
  isLiveVisitStatus,
  isTranscriptionFailed,
  isTranscriptionProcessing,
  isTranscriptReady,
  type VisitDetail,
} from '@/services/visits/records'
import type { NoteGenerationErrorKind } from './failures'

export const VISIT_NOTE_STATUS = {
  /** The text arrives on this page. */
  STREAMING: 'streaming',
  /** A note will come: somebody else's page has it written, or this one is about to. */
  WAITING: 'waiting',
  STILL_GENERATING: 'stillGenerating',
  /** The first note could not be written. */
  FAILED: 'failed',
  TRANSCRIBING: 'transcribing',
  TRANSCRIPTION_FAILED: 'transcriptionFailed',
  /** Nothing was said. */
  EMPTY: 'empty',
  /** All notes were deleted. */
  NO_NOTES: 'noNotes',
  DONE: 'done',
} as const
export type VisitNoteStatus = (typeof VISIT_NOTE_STATUS)[keyof typeof VISIT_NOTE_STATUS]

/** What this page does for the notes of its visit. */
export type NotePhase =
  | { name: 'idle' | 'streaming' | 'waiting' | 'stillGenerating' | 'emptyTranscript' }
  | { name: 'failed'; kind?: NoteGenerationErrorKind }

/** Notes that have arrived count for more than what became of writing them. */
export function visitNoteStatus(
  { name }: NotePhase,
  visit: VisitDetail,
  isRecorder: boolean,
): VisitNoteStatus {
  if (name === 'streaming' || name === 'waiting') return name
  if (visit.notes.length > 0) return VISIT_NOTE_STATUS.DONE
  if (isTranscriptionProcessing(visit)) return VISIT_NOTE_STATUS.TRANSCRIBING
  if (isTranscriptionFailed(visit)) return VISIT_NOTE_STATUS.TRANSCRIPTION_FAILED
  if (visit.transcription.length === 0 || name === 'emptyTranscript') return VISIT_NOTE_STATUS.EMPTY
  if (name === 'stillGenerating' || name === 'failed') return name
  const willBeWritten = visit.notesDeletedAt === null && (isRecorder || isLiveVisitStatus(visit.status))
  return willBeWritten ? VISIT_NOTE_STATUS.WAITING : VISIT_NOTE_STATUS.NO_NOTES
}

/** A note made while the session goes on would leave out the rest of it. */
export const isReadyForFirstNote = (visit: VisitDetail) =>
  visit.notes.length === 0 &&
  visit.notesDeletedAt === null &&
  visit.transcription.length > 0 &&
  isTranscriptReady(visit) &&
  !isLiveVisitStatus(visit.status)
