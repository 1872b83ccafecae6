import type { Note } from '@/services/visits'
import type { NoteChange } from '../content/apply-edits'
import { isTailoredNote } from '../records'
import { changedSections, hasTextChanged, sectionsById, type NoteText } from './note-text'

/** The longest body that the backend stores, in characters. */
const NOTE_BODY_MAX_LENGTH = 100_000

export interface PlannedSave {
  /** Once the change is stored. */
  outcome: 'saved' | 'blankSection'
  change: NoteChange
  savedText: NoteText
}

type SavePlan = PlannedSave | { outcome: 'unchanged' | 'tooLong' | 'blankSection' }

/** What a save has to send. The backend takes no blank section, so those wait while the others go. */
export function planSave(note: Note, saved: NoteText, text: NoteText): SavePlan {
  if (!hasTextChanged(note, saved, text)) return { outcome: 'unchanged' }
  if (isTailoredNote(note)) {
    const { body } = text
    if (body.length > NOTE_BODY_MAX_LENGTH) return { outcome: 'tooLong' }
    return { outcome: 'saved', change: { body }, savedText: text }
  }
  const changed = changedSections(saved.sections, text.sections)
  const sections = changed.filter(({ content }) => content.trim())
  if (sections.length === 0) return { outcome: 'blankSection' }
  return {
    outcome: sections.length === changed.length ? 'saved' : 'blankSection',
    change: { sections },
    savedText: { ...text, sections: { ...saved.sections, ...sectionsById(sections) } },
  }
}
