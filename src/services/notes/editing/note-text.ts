import { z } from 'zod'
import type { Note } from '@/services/visits'
import type { SectionContent } from '../api'
import type { NoteChange } from '../content/apply-edits'
import { sortSectionsByOrder } from '../content/blocks'
import { escapeHtml, textToHtml } from '@/utils/markup/escape-html'
import { isTailoredNote } from '../records'

/** The text of a note while it is edited: one HTML body, or the content of each section by its id. */
export interface NoteText {
  body: string
  sections: Readonly<Record<number, string>>
}
export const noteTextSchema: z.ZodType<NoteText> = z.object({
  body: z.string(),
  sections: z.record(z.string(), z.string()),
})

export const NO_TEXT: NoteText = { body: '', sections: {} }

export const sectionsById = (sections: readonly SectionContent[]): NoteText['sections'] =>
  Object.fromEntries(sections.map(({ id, content }) => [id, content]))

export const withChange = (text: NoteText, change: NoteChange): NoteText =>
  'body' in change
    ? { ...text, ...change }
    : { ...text, sections: { ...text.sections, ...sectionsById(change.sections) } }

/** A tailored note of the time when those still had sections. Its first save turns it into a body. */
export const isLegacyTailoredNote = ({ body, noteTemplateId, sections }: Note) =>
  body == null && noteTemplateId === null && sections.length > 0

export function textOfNote(note: Note): NoteText {
  if (!isTailoredNote(note)) return { body: '', sections: sectionsById(note.sections) }
  return { body: note.body ?? (isLegacyTailoredNote(note) ? bodyOfSections(note) : ''), sections: {} }
}

const bodyOfSections = ({ sections }: Note) =>
  sortSectionsByOrder(sections)
    .map(({ name, content }) => `<h2>${escapeHtml(name)}</h2>${textToHtml(content)}`)
    .join('')

export const changedSections = (
  initial: NoteText['sections'],
  edited: NoteText['sections'],
): SectionContent[] =>
  Object.entries(edited)
    .map(([id, content]) => ({ id: Number(id), content }))
    .filter(({ id, content }) => initial[id] !== content)

export const hasTextChanged = (note: Note, before: NoteText, after: NoteText) =>
  isTailoredNote(note)
    ? before.body !== after.body
    : changedSections(before.sections, after.sections).length > 0
