import { userRef } from '../../core/people/people.ts'
import type { World } from '../../core/world/world.ts'
import type { Language } from '../../scripts/consultation.ts'
import { countWords } from '../../scripts/write-note.ts'

export type NoteSection = { id: number; name: string; content: string; sort_order: number }

export type StoredNote = {
  id: number
  visit_id: number
  author_id: number
  note_template_id: number | null
  template_name: string | null
  /** Empty for a tailored note. */
  sections: NoteSection[]
  /** The HTML of a tailored note. */
  body: string | null
  output_language: Language
  note_kind: 'medical' | 'non_medical' | null
  meeting_type: 'business' | 'generic' | null
  created_at: string
}

export type StoredRevision = {
  id: number
  note_id: number
  number: number
  source: 'generated' | 'manual' | 'ai_edit' | 'restore' | 'translated'
  instructions: string[] | null
  author_name: string | null
  restored_from_revision_id: number | null
  created_at: string
  sections: { id: number; name: string; content: string }[] | null
  body: string | null
  output_language: Language
}

type StoredNoteRating = {
  id: number
  note_id: number
  rating: 'up' | 'down'
  reasons: string[]
  comment: string | null
  created_at: string
}

declare module '../../core/world/world.ts' {
  interface Collections {
    notes: StoredNote
    note_revisions: StoredRevision
    note_ratings: StoredNoteRating
  }
}

export function toNote(world: World, note: StoredNote) {
  const { visit_id: _, author_id, ...shown } = note
  return {
    ...shown,
    author: userRef(world, author_id),
    word_count: countWords(note.body ?? note.sections.map(({ content }) => content).join(' ')),
    is_rated: world.collection('note_ratings').find(({ note_id }) => note_id === note.id) !== undefined,
  }
}
