import { z } from 'zod'
import type { Call } from '../../core/server/call.ts'
import { eventStream, type Frames } from '../../core/server/event-stream.ts'
import type { Module } from '../../core/server/module.ts'
import { invalid, refuse } from '../../core/server/refusal.ts'
import { id } from '../../core/server/values.ts'
import { findingsOf } from '../../scripts/findings.ts'
import { requireTemplate } from '../template/access.ts'
import { visitOf } from '../visit/access.ts'
import { visitType } from '../visit/changes.ts'
import { scenario } from '../visit/scripted.ts'
import type { StoredVisit } from '../visit/stored.ts'
import { type Draft, draftNote, storeNote, wordsOf } from './write.ts'

const REQUEST = z.object({
  visit_type: visitType.optional(),
  transcript: z.array(z.object({ speaker: z.string(), text: z.string(), timestamp: z.number() })).optional(),
  tailored: z.boolean().optional(),
  note_template_id: id.nullish(),
})

const FAILURES = [
  'llm_unavailable',
  'malformed_output',
  'persistence_failed',
  'timeout',
  'transcript_too_long',
  'unexpected',
] as const
const SCRIPTS = ['slow', 'cut', 'no-done', 'not-stored', 'silent', ...FAILURES] as const
type Script = (typeof SCRIPTS)[number]

const SLOW_START_MS = 12_000
const STORED_AFTER_CUT_MS = 5_000
const WORDS_BEFORE_FAILURE = 20

/** Writes a note while the client watches: words, then `persisted` with the note's id. */
export const noteStream: Module = ({ api }) => {
  api.post('visits/:id/notes/stream', (call) => {
    const visit = visitOf(call)
    const { transcript = [], note_template_id = null } = call.read(REQUEST)
    if (note_template_id !== null) requireTemplate(call, note_template_id)
    refuseUnready(call, visit, transcript, note_template_id)
    // What was stored counts: a note must be found again in the transcript.
    const lines = visit.transcription.length > 0 ? visit.transcription : transcript
    const patient = call.world.collection('patients').get(visit.patient_id)
    const draft = draftNote(call.world, findingsOf(lines, patient), note_template_id)
    visit.is_note_being_written = true
    return eventStream(call, `visits/${visit.id}`, async (frames) => {
      await writeNote(call, visit, draft, frames)
    })
  })
}

function refuseUnready(
  { world, user }: Call,
  visit: StoredVisit,
  transcript: unknown[],
  templateId: number | null,
): void {
  if (visit.is_note_being_written) refuse('note_generation_in_progress')
  const isInFormat = world
    .collection('notes')
    .find(
      (note) =>
        note.visit_id === visit.id && note.author_id === user.id && note.note_template_id === templateId,
    )
  if (isInFormat) refuse('note_already_exists')
  if (visit.transcription_pipeline === 'prerecorded' || visit.transcription_pipeline === 'uploaded') {
    if (visit.transcription_status === 'failed') refuse('transcription_failed')
    if (visit.transcription_status !== 'ready') refuse('transcript_not_ready_for_note')
    if (visit.transcription.length === 0) refuse('stored_transcript_empty')
  } else if (transcript.length === 0) invalid({ transcript: 'There is nothing to write up.' })
}

async function writeNote(call: Call, visit: StoredVisit, draft: Draft, frames: Frames): Promise<void> {
  const { world, rule, user } = call
  const ruled = rule?.script ?? world.rules.take('JOB note', user.id)?.script
  const script = scenario(SCRIPTS, ruled, visit.name)
  const words = wordsOf(draft)
  const store = () => {
    visit.is_note_being_written = false
    return storeNote(world, user, visit, draft)
  }
  const give = async (some: string[]) => {
    for (const token of some) await frames.send({ token })
  }

  if (script === 'slow') await new Promise<void>((resolve) => void world.clock.after(SLOW_START_MS, resolve))
  if (script === 'silent') await released(call)
  if (script === 'cut') {
    await give(words.slice(0, words.length / 2))
    frames.cut()
    world.clock.after(STORED_AFTER_CUT_MS, store)
    return
  }
  if (isFailure(script)) {
    await give(words.slice(0, WORDS_BEFORE_FAILURE))
    visit.is_note_being_written = false
    await frames.send('error', { message: `The note failed: ${script}.`, code: script })
    return
  }
  await give(words)
  if (script === 'not-stored') visit.is_note_being_written = false
  else await frames.send('persisted', { noteId: store().id })
  if (script === 'no-done') frames.endSilently()
}

function isFailure(script: Script | undefined): script is (typeof FAILURES)[number] {
  return FAILURES.some((failure) => failure === script)
}

/** Waits until a test releases the call; never ends when it resets instead. */
function released({ world, context, rule }: Call): Promise<void> {
  const on = rule?.on ?? `${context.req.method} ${context.req.path}`
  return new Promise((resolve) => {
    world.rules.whenReleased({ on, hold: true }, (how) => {
      if (how === 'released') resolve()
    })
  })
}
