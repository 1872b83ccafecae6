import { VISIT_NOTE_STATUS, type VisitAccess, type VisitNote } from '@/services/notes'
import type { VisitDetail } from '@/services/visits'
import { EmptyTranscriptCard } from './empty-transcript-card'
import { NotesTabs } from './notes-tabs'
import { personalNotesOf } from './personal-notes'

type PostVisitNotesPanelProps = { visit: VisitDetail; access: VisitAccess; visitNote: VisitNote }

export function PostVisitNotesPanel(props: PostVisitNotesPanelProps) {
  const { visit, access, visitNote } = props
  const hasOwnNotes = access.isRecorder && personalNotesOf(visit) !== ''
  return visitNote.status === VISIT_NOTE_STATUS.EMPTY && !hasOwnNotes ? (
    <EmptyTranscriptCard visit={visit} isRecorder={access.isRecorder} />
  ) : (
    <NotesTabs {...props} />
  )
}
