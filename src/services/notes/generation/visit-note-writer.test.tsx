import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { standIn } from '@/config/testing/stand-in'
import { queryClient } from '@/config/queries/query-client'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { visitDetailSchema, visitQueries } from '@/services/visits'
import { storedNote, storedVisit } from '@/services/visits/visit-fixtures'
import { createVisitNoteWriter } from './visit-note-writer'

const TAILORED = { templateId: null, templateName: null }
const LINE = { speaker: 'speaker-1', text: 'I slept well.', timestamp: 4, order: 1 }

const frames = (...data: string[]) => data.map((each) => `${each}\n\n`).join('')
const token = (text: string) => `data: {"token":"${text}"}`
const PERSISTED = 'event: persisted\ndata: {"noteId":3}'
const DONE = 'data: [DONE]'

/** Its words are there at once: the browser takes real time over those of a `Response` of its own, however little. */
function answer(words: string, status = 200, headers = new Headers()) {
  const body = new ReadableStream<Uint8Array>({
    start(stream) {
      stream.enqueue(new TextEncoder().encode(words))
      stream.close()
    },
  })
  return standIn<Response>({ ok: status < 400, status, headers, body, text: () => Promise.resolve(words) })
}
const refusal = (status: number, code: string, fields = {}) =>
  answer(JSON.stringify({ error: { code, message: null, fields } }), status)

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000)

let stored: object
let wordsSent: (signal: AbortSignal) => Response | Promise<Response>

/** Opens the page of a visit on a backend that answers each stream request with `wordsSent`. */
function openVisit(visit: object = {}) {
  stored = storedVisit({ transcription: [LINE], ...visit })
  queryClient.setQueryData(visitQueries.detail(12).queryKey, visitDetailSchema.parse(toCamelCaseKeys(stored)))
  const writer = createVisitNoteWriter(12)
  const leave = writer.open()
  const phases: unknown[] = []
  writer.store.subscribe(({ phase }, before) => {
    if (phase !== before.phase) phases.push('kind' in phase ? phase : phase.name)
  })
  return { writer, phases, leave }
}

const addNote = () => {
  stored = { ...stored, notes: [storedNote()] }
}

const streams = vi.fn<typeof fetch>()

beforeEach(() => {
  vi.useFakeTimers()
  queryClient.clear()
  fakeBackend(({ on }) => {
    if (on === 'GET note-templates') return { data: [] }
    return on === 'GET visits/12' ? { data: stored } : { status: 404, code: 'not_found' }
  })
  streams.mockReset()
  streams.mockImplementation(async (_, { signal } = {}) => wordsSent(signal ?? AbortSignal.any([])))
  vi.stubGlobal('fetch', streams)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a stream that ends without a word on the note has failed, and trying again works', async () => {
  const { writer, phases } = openVisit()
  wordsSent = () => answer(frames(token('Slept ')))
  writer.generate(TAILORED)
  await pass(2)
  expect(phases).toEqual(['streaming', { name: 'failed', kind: 'interrupted' }])
  expect(writer.streamingText.read()).toBe('Slept ')

  wordsSent = () => {
    addNote()
    return answer(frames(token('Slept '), token('well.'), PERSISTED))
  }
  writer.generate(TAILORED)
  await pass(2)
  expect(phases.slice(2)).toEqual(['streaming', 'idle'])
  expect(writer.streamingText.read()).toBe('Slept well.')
})

test.each<[string, Response, unknown]>([
  ['the transcript is empty', refusal(409, 'stored_transcript_empty'), 'emptyTranscript'],
  [
    'the transcript is refused',
    refusal(422, 'validation_failed', { transcript: ['Say something.'] }),
    'emptyTranscript',
  ],
  [
    'the AI is busy',
    answer(frames('event: error\ndata: {"message":"","code":"llm_unavailable"}', DONE)),
    { name: 'failed', kind: 'aiUnavailable' },
  ],
  ['the backend is down', answer('<html>', 502), { name: 'failed', kind: 'serverError' }],
  [
    "a hotel's sign-in page answers",
    answer('<html>', 200, new Headers({ 'Content-Type': 'text/html' })),
    { name: 'failed', kind: 'connectionLost' },
  ],
  ['there is no note in the end', answer(frames(token('Slept'), DONE)), 'failed'],
])('when %s, the page says so', async (_, response, phase) => {
  const { writer, phases } = openVisit()
  wordsSent = () => response
  writer.generate(TAILORED)
  await pass(2)
  expect(phases.at(-1)).toEqual(phase)
})

test('the first note is written without a template that is gone, and one more note is not', async () => {
  const { writer, phases } = openVisit()
  const asked: unknown[] = []
  streams.mockImplementation(async (_, { body } = {}) => {
    asked.push(typeof body === 'string' && JSON.parse(body))
    if (asked.length !== 2) return refusal(404, 'not_found')
    addNote()
    return answer(frames(PERSISTED, DONE))
  })
  writer.generate({ templateId: 4, templateName: 'SOAP' })
  await pass(2)
  expect(asked).toMatchObject([{ note_template_id: 4 }, { tailored: true }])
  expect(phases).toEqual(['streaming', 'streaming', 'idle'])

  writer.generate({ templateId: 4, templateName: 'SOAP' })
  await pass(2)
  expect(asked.slice(2)).toMatchObject([{ note_template_id: 4 }])
  expect(phases.at(-1)).toBe('idle')
})

test('a note that another page has written is waited for', async () => {
  const { writer, phases } = openVisit()
  wordsSent = () => refusal(409, 'note_generation_in_progress')
  writer.generate(TAILORED)
  await pass(7)
  expect(phases).toEqual(['streaming', 'waiting'])
  addNote()
  await pass(5)
  expect(phases).toEqual(['streaming', 'waiting', 'idle'])
})

test('the page asks four more times for a note that another page never finishes', async () => {
  const { writer, phases } = openVisit()
  wordsSent = () => refusal(409, 'note_generation_in_progress')
  writer.generate(TAILORED)
  await pass(4 * 30 + 3)
  expect(streams).toHaveBeenCalledTimes(5)
  expect(phases.at(-1)).toBe('stillGenerating')

  addNote()
  window.dispatchEvent(new Event('focus'))
  await pass(2)
  expect(phases.at(-1)).toBe('idle')
})

test.each([
  { how: 'while its page is left', words: () => new Promise<Response>(() => {}), isLeft: true },
  { how: 'by another page', words: () => refusal(409, 'note_generation_in_progress'), isLeft: false },
])('one more note that is written $how is shown once it is there', async ({ words, isLeft }) => {
  const { writer, leave } = openVisit({ notes: [storedNote()] })
  wordsSent = words
  writer.generate({ templateId: 4, templateName: 'SOAP' })
  await pass(2)
  if (isLeft) leave()
  const leaveAgain = isLeft ? createVisitNoteWriter(12).open() : leave
  await pass(7)
  stored = { ...stored, notes: [storedNote(), storedNote({ id: 4 })] }
  await pass(5)
  expect(queryClient.getQueryData(visitQueries.detail(12).queryKey)?.notes).toHaveLength(2)
  leaveAgain()
})

test('a stream is given up after five silent minutes, not while words still come', async () => {
  const { writer, phases } = openVisit()
  let say: ((text: string) => void) | undefined
  wordsSent = (signal) =>
    new Response(
      new ReadableStream({
        start: (body) => {
          signal.addEventListener('abort', () => body.error(signal.reason))
          say = (text) => body.enqueue(new TextEncoder().encode(frames(token(text))))
        },
      }),
    )
  writer.generate(TAILORED)
  await pass(298)
  say?.('Slept')
  await pass(298)
  expect(phases).toEqual(['streaming'])
  await pass(4)
  expect(phases).toEqual(['streaming', { name: 'failed', kind: 'timeout' }])
})

test('an older request changes nothing once another format is asked for', async () => {
  const { writer, phases } = openVisit()
  wordsSent = () => new Promise(() => {})
  writer.generate(TAILORED)
  await pass(2)
  wordsSent = () => refusal(409, 'stored_transcript_empty')
  writer.generate({ templateId: 4, templateName: 'SOAP' })
  await pass(2)
  expect(phases).toEqual(['streaming', 'streaming', 'emptyTranscript'])
  const { body } = streams.mock.lastCall?.[1] ?? {}
  expect(typeof body === 'string' && JSON.parse(body)).toEqual({
    visit_type: 'in_person',
    transcript: [{ speaker: 'speaker-1', text: 'I slept well.', timestamp: 4 }],
    note_template_id: 4,
  })
})
