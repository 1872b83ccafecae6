/*
 * Takes one stored note through a chain of edits and saves a revision after each. The steps build
 * on each other: every one changes the note in place first and then calls `save`, so that
 * `addRevision` is handed the note as it reads after the change.
 */
import { addRevision, restore, revisionsOf } from '../../domains/note/revisions.ts'
import type { StoredNote } from '../../domains/note/stored.ts'
import { translate } from '../../scripts/translate-note.ts'
import type { Practice } from '../practice.ts'
import { later } from './recorded-visit.ts'

/** Six more revisions of a tailored note, so that its history shows every way to change one. */
export function manyRevisions({ world, owner }: Practice, note: StoredNote): void {
  let minutes = 0
  // Revisions lie seven minutes apart, counted from the creation of the note: the first after 7
  // minutes, the sixth after 42.
  const save = (origin: Omit<Parameters<typeof addRevision>[2], 'author_name'>) => {
    minutes += 7
    addRevision(world, note, {
      ...origin,
      author_name: owner.name,
      created_at: later(note.created_at, minutes * 60),
    })
  }
  // Replaces the first match only. A phrase that doesn't occur changes nothing and raises no
  // error, so `from` has to match the note word for word.
  const change = (from: string, to: string) => {
    note.body = note.body?.replace(from, to) ?? null
  }

  change('No falls or fainting.', 'No falls, no fainting, no head injury.')
  save({ source: 'manual' })
  change(
    'Drinks only three to four glasses a day, to avoid getting up at night.',
    'Drinks three to four glasses a day.',
  )
  save({ source: 'ai_edit', instructions: ['Make the background shorter'] })
  change('</ol>', '<li>Ask about the knee at the next visit.</li></ol>')
  save({ source: 'ai_edit', instructions: ['Add that we ask about the knee next time'] })
  // Read before the translation is saved, so that there is an English revision to go back to
  // below.
  const inEnglish = revisionsOf(world, note)[0]
  note.body = translate(note.body ?? '', 'es', { first_name: 'Helen', last_name: 'Marsh' })
  note.output_language = 'es'
  save({ source: 'translated' })
  if (inEnglish) restore(note, inEnglish)
  save({ source: 'restore', restored_from_revision_id: inEnglish?.id })
  change('Return visit in two weeks.', 'Return visit in two weeks, by video.')
  save({ source: 'manual' })
}
