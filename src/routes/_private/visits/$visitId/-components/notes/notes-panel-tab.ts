import { VISIT_NOTE_STATUS, type VisitNoteStatus } from '@/services/notes'
import { isServerTranscribedVisit, type Note, type VisitDetail } from '@/services/visits/records'

/** The tabs beside those of the notes, which go by their id. */
export const NOTES_PANEL_TAB = { YourNotes: 'yourNotes', Pending: 'pending', NoNotes: 'noNotes' } as const

const {
  STREAMING,
  WAITING,
  STILL_GENERATING,
  FAILED,
  TRANSCRIBING,
  TRANSCRIPTION_FAILED,
  EMPTY,
  NO_NOTES,
  DONE,
} = VISIT_NOTE_STATUS

const hasStatus =
  (...statuses: VisitNoteStatus[]) =>
  (status: VisitNoteStatus) =>
    statuses.includes(status)

/** Nothing goes on by itself any more. */
export const isStuck = hasStatus(FAILED, STILL_GENERATING, TRANSCRIPTION_FAILED)
const isBeingWritten = hasStatus(STREAMING, WAITING)
const isSettled = hasStatus(DONE, EMPTY, NO_NOTES)

interface NotesPanelFacts {
  visit: Pick<VisitDetail, 'transcriptionPipeline'> & { notes: readonly Pick<Note, 'id'>[] }
  status: VisitNoteStatus
  isRecorder: boolean
  editingNoteId: number | null
  /** Null before anybody chose one. */
  selectedTab: string | null
}

/** Which tabs there are, and which one shows. */
export function viewNotesPanel({ visit, status, isRecorder, editingNoteId, selectedTab }: NotesPanelFacts) {
  const { notes } = visit
  const tabs = [
    ...(isRecorder ? [NOTES_PANEL_TAB.YourNotes] : []),
    ...notes.map(({ id }) => String(id)),
    ...(isSettled(status) ? [] : [NOTES_PANEL_TAB.Pending]),
  ]
  const selected = tabs.find((tab) => tab === selectedTab)
  const isFirstNoteBeingWritten = notes.length === 0 && isBeingWritten(status)

  function activeTab(): string {
    // The note that everybody waits for stays in front, unless it will take minutes.
    if (isFirstNoteBeingWritten && !(selected && isServerTranscribedVisit(visit)))
      return NOTES_PANEL_TAB.Pending
    if (selected) return selected
    if (isStuck(status) || status === TRANSCRIBING) return NOTES_PANEL_TAB.Pending
    const shownNote = notes.find(({ id }) => id === editingNoteId) ?? notes.at(-1)
    if (shownNote) return String(shownNote.id)
    if (status === NO_NOTES) return NOTES_PANEL_TAB.NoNotes
    return isRecorder ? NOTES_PANEL_TAB.YourNotes : NOTES_PANEL_TAB.Pending
  }

  return { hasPendingTab: !isSettled(status), activeTab: activeTab() }
}
