import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestServices } from '../core/world/test-services.ts'
import { playedFor } from '../scripts/catalogue.ts'
import { followUp } from '../scripts/follow-up.ts'
import { transcribe } from '../scripts/transcript.ts'
import { notes } from './notes.ts'
import { newVisit, type StoredVisit } from './visit/stored.ts'

let services: Awaited<ReturnType<typeof startTestServices>>
beforeAll(async () => {
  services = await startTestServices(notes)
  services.world.clock.freeze(true)
  services.world.settings.pace_ms = 0
})
afterAll(() => services.close())

const transcript = transcribe(playedFor(followUp), { startedAt: '2031-05-04T09:30:00.000Z', seconds: 40 })
const WHOLE =
  '<h2>Reason for visit</h2><p>Follow-up of hypertension, three weeks after lisinopril was raised from 10 to 20 mg daily.</p>' +
  '<h2>History</h2><p>Helen reports feeling better on the whole; the afternoon headaches have gone.</p>'

function recorded(given: Partial<StoredVisit> = {}): StoredVisit {
  const { world } = services
  const now = world.clock.time()
  const team_id = world.collection('users').get(1)?.team_id ?? 0
  const visit = {
    team_id,
    user_id: 1,
    start_date: now,
    created_at: now,
    status: 'completed',
    ...given,
  } as const
  return world.collection('visits').add(newVisit({ transcription: transcript, ...visit }))
}

const ask = (visit: StoredVisit, body: object = { tailored: true, transcript }) =>
  services.call('POST', `/api/visits/${visit.id}/notes/stream`, body)

/** The stream as text, with the tokens joined: `text`, then the other frames by name, then how it ended. */
async function read(response: Response): Promise<{ text: string; rest: string[] }> {
  let received = ''
  const reader = response.body?.pipeThrough(new TextDecoderStream()).getReader()
  try {
    for (let part = await reader?.read(); part && !part.done; part = await reader?.read())
      received += part.value
  } catch {
    received += 'lost\n\n'
  }
  const frames = received.split('\n\n').filter(Boolean)
  const token = (frame: string) => /^data: \{"token":(".*")\}$/.exec(frame)?.[1]
  return {
    text: frames.map((frame) => String(JSON.parse(token(frame) ?? '""'))).join(''),
    rest: frames
      .filter((frame) => token(frame) === undefined)
      .map((frame) => frame.replace(/\d+|"message".*?,/, '')),
  }
}

const PERSISTED = 'event: persisted\ndata: {"noteId":}'
const DONE = 'data: [DONE]'

test.each([
  ['normal', WHOLE, [PERSISTED, DONE], 1],
  ['no-done', WHOLE, [PERSISTED], 1],
  ['not-stored', WHOLE, [DONE], 0],
  [
    'timeout',
    WHOLE.split(' ').slice(0, 20).join(' ') + ' ',
    ['event: error\ndata: {"code":"timeout"}', DONE],
    0,
  ],
  ['cut', expect.stringMatching(/^<h2>Reason for visit/), ['lost'], 0],
])('the script "%s" streams as it says', async (script, text, rest, stored) => {
  const visit = recorded({ name: `Check-up #${script}` })
  expect(await read(await ask(visit))).toEqual({ text, rest })
  const notesOfVisit = () =>
    services.world.collection('notes').filter(({ visit_id }) => visit_id === visit.id)
  expect(notesOfVisit()).toHaveLength(stored)
  // What a lost connection did not bring is stored all the same.
  services.world.clock.moveTo(services.world.clock.now() + 5_000)
  expect(notesOfVisit()).toHaveLength(script === 'cut' ? 1 : stored)
})

test('the first note names its visit; there is one in each format', async () => {
  const visit = recorded()
  await (await ask(visit)).text()
  expect(visit.name).toBe('Blood pressure follow-up')
  expect(await (await ask(visit)).json()).toMatchObject({ error: { code: 'note_already_exists' } })
})

const onServer = { transcription_pipeline: 'prerecorded' } as const

test.each<[Partial<StoredVisit>, object, string]>([
  [{}, { tailored: true, transcript: [] }, 'validation_failed'],
  [{ is_note_being_written: true }, { tailored: true, transcript }, 'note_generation_in_progress'],
  [{ ...onServer, transcription_status: 'processing' }, { tailored: true }, 'transcript_not_ready_for_note'],
  [{ ...onServer, transcription_status: 'failed' }, { tailored: true }, 'transcription_failed'],
  [
    { ...onServer, transcription_status: 'ready', transcription: [] },
    { tailored: true },
    'stored_transcript_empty',
  ],
])('%j is refused', async (given, body, code) => {
  expect(await (await ask(recorded(given), body)).json()).toMatchObject({ error: { code } })
})
