import type { NoteEditing } from '@/services/notes'
import type { Note, VisitDetail } from '@/services/visits'
import { ColleagueNoteCard } from './colleague-note-card'
import { OwnNoteCard } from './own-note-card'

export type NoteCardProps = {
  note: Note
  visit: VisitDetail
  /** Given for a colleague's note, which is only to be read. */
  authorName?: string
  editing: NoteEditing
  /** Where a wide page has room for the buttons. */
  toolbarSlot: HTMLElement | null
  onCancelEdit: () => void
  onDeleted: () => void
}

export const NoteCard = ({ authorName, ...own }: NoteCardProps) =>
  authorName === undefined ? (
    <OwnNoteCard {...own} />
  ) : (
    <ColleagueNoteCard note={own.note} visit={own.visit} authorName={authorName} />
  )
