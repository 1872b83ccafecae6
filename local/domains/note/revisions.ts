import type { World } from '../../core/world/world.ts'
import type { StoredNote, StoredRevision } from './stored.ts'

type Origin = Pick<StoredRevision, 'source' | 'author_name'> &
  Partial<Pick<StoredRevision, 'instructions' | 'restored_from_revision_id' | 'created_at'>>

/** Keeps the note as it is now in its history. */
export function addRevision(world: World, note: StoredNote, origin: Origin): StoredRevision {
  const revisions = world.collection('note_revisions')
  return revisions.add({
    instructions: null,
    restored_from_revision_id: null,
    created_at: world.clock.time(),
    ...origin,
    note_id: note.id,
    number: revisions.filter(({ note_id }) => note_id === note.id).length + 1,
    sections:
      note.body === null ? note.sections.map(({ id, name, content }) => ({ id, name, content })) : null,
    body: note.body,
    output_language: note.output_language,
  })
}

/** Newest first. */
export function revisionsOf(world: World, note: StoredNote): StoredRevision[] {
  const own = world.collection('note_revisions').filter(({ note_id }) => note_id === note.id)
  return own.toSorted((a, b) => b.number - a.number)
}

export function restore(note: StoredNote, { body, sections, output_language }: StoredRevision): void {
  note.body = body
  note.output_language = output_language
  for (const section of note.sections) {
    section.content = sections?.find(({ id }) => id === section.id)?.content ?? section.content
  }
}

/** A revision in a list, without its content. */
export function toRevision(revision: StoredRevision) {
  const { note_id: _, sections: __, body: ___, output_language: ____, ...shown } = revision
  return shown
}
