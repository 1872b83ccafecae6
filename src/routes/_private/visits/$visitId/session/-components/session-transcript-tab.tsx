import { PrepNotesCard } from '@/components/visit-notes/prep-notes-card'
import type { PrepNotesDraft } from '@/components/visit-notes/use-prep-notes-draft'
import type { VisitDetail } from '@/services/visits'
import type { SessionView } from '../-session/session-view'
import { SessionPersonalNotes } from './session-personal-notes'
import { LiveTranscriptPanel } from './transcript/live-transcript-panel'

type SessionTranscriptTabProps = { visit: VisitDetail; view: SessionView; prepNotes: PrepNotesDraft }

/** Before the session what was prepared, then what is said and what the clinician writes down. */
export function SessionTranscriptTab({ visit, view, prepNotes }: SessionTranscriptTabProps) {
  const { value, change, status } = prepNotes
  // What was prepared went into the notes that exist already.
  const isReadOnly = visit.notes.length > 0
  const isBlank = value.trim() === ''

  if (view.isPending) {
    if (isReadOnly && isBlank) return null
    return (
      <PrepNotesCard isFilling value={value} saveStatus={status} isReadOnly={isReadOnly} onChange={change} />
    )
  }
  return (
    <>
      <LiveTranscriptPanel view={view} />
      {!isBlank && <PrepNotesCard isDisabled value={value} rows={4} />}
      <SessionPersonalNotes />
    </>
  )
}
