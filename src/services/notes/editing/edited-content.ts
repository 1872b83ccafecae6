import type { Note } from '@/services/visits'
import { isHtmlNote, type NoteContent } from '../content/blocks'
import { isTailoredNote } from '../records'
import type { NoteText } from './note-text'

/** The note as the editor holds it; the stored one while another note, or none, is edited. */
export function editedContentOf(
  note: Note,
  { editingNoteId, editedBody, editedSections }: EditedText,
): NoteContent {
  if (editingNoteId !== note.id) return note
  if (isTailoredNote(note)) return { body: editedBody, sections: note.sections }
  return {
    sections: note.sections.map((section) => ({
      ...section,
      content: editedSections[section.id] ?? section.content,
    })),
  }
}

interface EditedText {
  editingNoteId: number | null
  editedBody: string
  editedSections: NoteText['sections']
}

/** Whether edits that were made for one of them fit the other. */
export const isSameContent = (one: NoteContent, other: NoteContent) =>
  isHtmlNote(one) || isHtmlNote(other)
    ? one.body === other.body
    : one.sections.length === other.sections.length &&
      one.sections.every(({ id, content }, index) => {
        const same = other.sections[index]
        return same?.id === id && same.content === content
      })
