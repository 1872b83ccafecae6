import { z } from 'zod'
import { language } from '../scripts/consultation.ts'
import { created, paged } from '../core/server/answers.ts'
import type { Call } from '../core/server/call.ts'
import type { Module, Services } from '../core/server/module.ts'
import { refuse } from '../core/server/refusal.ts'
import { optionalText } from '../core/server/values.ts'
import { proposeEdits } from '../scripts/edit-note.ts'
import { translate } from '../scripts/translate-note.ts'
import { addRevision, restore, revisionsOf, toRevision } from './note/revisions.ts'
import { type StoredNote, toNote } from './note/stored.ts'
import { noteStream } from './note/stream.ts'
import { isVisible, managesRecords, visitOf } from './visit/access.ts'

const NOTE = 'visits/:id/notes/:noteId'
const LONGEST_NOTE = 100_000

/** Stored as it was written: blank lines count when an edit names the lines of a section. */
const content = z.string().max(LONGEST_NOTE).regex(/\S/, "A section can't be left empty.")

const CHANGE = z.object({
  sections: z.array(z.object({ id: z.int(), content })).optional(),
  body: z.string().max(LONGEST_NOTE).optional(),
  instructions: z.array(z.string()).optional(),
  source: z.literal('ai_edit').optional(),
})

const PROPOSAL = z.object({
  annotations: z.array(
    z.object({
      id: z.string(),
      instruction: z.string().max(2_000),
      target: z.enum(['note', 'fragment', 'line']),
      block_ids: z.array(z.string()),
      quotes: z.array(z.object({ block_id: z.string(), text: z.string() })).optional(),
    }),
  ),
  blocks: z.array(z.object({ id: z.string(), section: z.string().nullish(), text: z.string() })),
  language,
  note_kind: z.enum(['templated', 'tailored']),
})

export const notes: Module = (services) => {
  noteStream(services)
  noteContent(services)
  noteHistory(services)
  noteOpinions(services)
}

function noteContent({ api, world }: Services): void {
  api.put(NOTE, (call) => {
    const note = editableNoteOf(call)
    const { sections = [], body, instructions = null, source = 'manual' } = call.read(CHANGE)
    const changed = note.sections.filter((section) =>
      sections.some(({ id, content: text }) => id === section.id && text !== section.content),
    )
    for (const section of changed) {
      section.content = sections.find(({ id }) => id === section.id)?.content ?? section.content
    }
    const isBodyChanged = body !== undefined && note.note_template_id === null && body !== note.body
    // Tailored notes had sections once. The first save turns them into one text.
    if (isBodyChanged) Object.assign(note, { body, sections: [] })
    if (isBodyChanged || changed.length > 0) {
      addRevision(world, note, { source, instructions, author_name: call.user.name })
    }
    return toNote(world, note)
  })

  api.delete(NOTE, (call) => {
    const note = editableNoteOf(call)
    const stored = world.collection('notes')
    stored.remove(note.id)
    if (!stored.find(({ visit_id }) => visit_id === note.visit_id))
      visitOf(call).notes_deleted_at = world.clock.time()
  })

  api.post(`${NOTE}/edits`, (call) => {
    editableNoteOf(call)
    const { annotations, blocks } = call.read(PROPOSAL)
    return { edits: proposeEdits(annotations, blocks) }
  })

  api.post(`${NOTE}/translate`, (call) => {
    const note = editableNoteOf(call)
    const { output_language } = call.read(z.object({ output_language: language }))
    const patient = world.collection('patients').get(visitOf(call).patient_id)
    const inOther = (text: string) => translate(text, output_language, patient)
    if (note.body !== null) note.body = inOther(note.body)
    for (const section of note.sections) section.content = inOther(section.content)
    note.output_language = output_language
    addRevision(world, note, { source: 'translated', author_name: call.user.name })
    return toNote(world, note)
  })
}

function noteHistory({ api, world }: Services): void {
  const revisionOf = (call: Call, note: StoredNote) =>
    revisionsOf(world, note).find(({ id }) => id === call.id('revisionId')) ?? refuse('not_found')

  api.get(`${NOTE}/revisions`, (call) => paged(call, revisionsOf(world, noteOf(call)), toRevision))

  api.get(`${NOTE}/revisions/:revisionId`, (call) => {
    const revision = revisionOf(call, noteOf(call))
    return { ...toRevision(revision), sections: revision.sections, body: revision.body }
  })

  api.post(`${NOTE}/revisions/:revisionId/restore`, (call) => {
    const note = editableNoteOf(call)
    const revision = revisionOf(call, note)
    restore(note, revision)
    const origin = { author_name: call.user.name, restored_from_revision_id: revision.id }
    addRevision(world, note, { source: 'restore', ...origin })
    return toNote(world, note)
  })
}

/** How notes are used and liked. Usages stand in the log like every request. */
function noteOpinions({ api, world }: Services): void {
  const ratings = world.collection('note_ratings')
  const seenNoteOf = (call: Call) => {
    const note = world.collection('notes').get(call.id())
    const visit = world.collection('visits').get(note?.visit_id)
    return note && visit && isVisible(world, call.user, visit) ? note : refuse('not_found')
  }
  const toRating = ({ comment, ...shown }: ReturnType<typeof ratings.all>[number]) => ({
    ...shown,
    has_comment: comment !== null,
  })

  api.post('notes/:id/usages', (call) => {
    seenNoteOf(call)
    call.read(z.object({ action: z.enum(['copy_full', 'copy_section', 'copy_manual', 'export']) }))
  })

  api.post('notes/:id/rating', (call) => {
    const { id: note_id } = seenNoteOf(call)
    const { rating } = call.read(z.object({ rating: z.enum(['up', 'down']) }))
    if (ratings.find((it) => it.note_id === note_id)) refuse('note_already_rated')
    const created_at = world.clock.time()
    return created(toRating(ratings.add({ note_id, rating, reasons: [], comment: null, created_at })))
  })

  api.post('notes/:id/rating/reasons', (call) => {
    const note = seenNoteOf(call)
    const { reasons, comment } = call.read(REASONS)
    const rating = ratings.find(({ note_id }) => note_id === note.id) ?? refuse('not_found')
    if (rating.reasons.length > 0) refuse('note_rating_reasons_already_submitted')
    return toRating(Object.assign(rating, { reasons, comment }))
  })
}

const REASONS = z.object({
  reasons: z
    .array(z.enum(['inaccurate', 'missing_information', 'wrong_format', 'too_long', 'too_short', 'other']))
    .min(1),
  comment: optionalText(500),
})

function noteOf(call: Call): StoredNote {
  const visit = visitOf(call)
  const note = call.world.collection('notes').get(call.id('noteId'))
  return note?.visit_id === visit.id ? note : refuse('not_found')
}

function editableNoteOf(call: Call): StoredNote {
  const note = noteOf(call)
  return note.author_id === call.user.id || managesRecords(call.world, call.user) ? note : refuse('forbidden')
}
