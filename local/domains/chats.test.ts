import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { readFrames, type EventFrame } from '@/config/backend/event-frames'
import { parseChatStreamEvent } from '@/services/assistant/stream/parse-event'
import { plainWords } from '../scripts/plain-words.ts'
import { startDemo } from '../test-people.ts'
import type { RecordSource, StoredMessage } from './chat/message.ts'

const HELEN = 1
const OMAR = 8
const PLACE = { locale: 'en', timezone: 'UTC' }

let demo: Awaited<ReturnType<typeof startDemo>>
beforeAll(async () => {
  demo = await startDemo()
})
afterAll(() => demo.close())
beforeEach(() => {
  demo.world.reset()
  demo.world.clock.freeze(true)
  demo.world.settings.pace_ms = 0
})

async function newChat(patient_id: number | null) {
  const { data } = await demo.as('owner')('POST', 'chats', patient_id ? { patient_id } : { kind: 'general' })
  return { id: Number(data.id), read: async () => (await demo.as('owner')('GET', `chats/${data.id}`)).data }
}

const send = (chat: { id: number }, message: string, more = {}) =>
  demo.openStream('owner', `chats/${chat.id}/messages`, { message, ...PLACE, ...more })

async function framesOf({ body }: Response) {
  const frames: EventFrame[] = []
  if (body) await readFrames(body, (frame) => frames.push(frame)).catch(() => {})
  return frames
}

/** Asks in a new chat; gives what was sent and what was stored. */
async function ask(patient: number | null, message: string, more = {}) {
  const chat = await newChat(patient)
  const frames = await framesOf(await send(chat, message, more))
  const stored = await chat.read()
  const answer: StoredMessage = stored.messages.at(-1)
  return { chat: stored, frames, answer }
}

test('an older session is not called the last one because the one after it has no note', async () => {
  const { answer } = await ask(OMAR, 'What was decided at the last visit?')
  expect(answer.content).toContain("Omar's last session with a note was on")
})

test.each([
  [HELEN, "Summarize Helen's last session"],
  [HELEN, "What changed across Helen's recent sessions?"],
  [HELEN, 'What should I follow up on with Helen next time?'],
  [HELEN, 'What about potassium?'],
  [HELEN, 'What is wrong with her knee?'],
  [null, 'Summarize my sessions from this week'],
  [null, 'Who takes ibuprofen?'],
])('about patient %s, "%s": every marked statement stands in its source', async (patient, question) => {
  const { answer } = await ask(patient, question)
  const sources = answer.sources?.sources ?? []
  const marked = [...answer.content.matchAll(/([^\n[]*) \[([0-9a-f]{6})\]/g)]
  expect(marked.length).toBeGreaterThan(0)
  for (const [, line = '', ref] of marked) {
    const source = sources.find((source) => source.ref === ref)
    expect(source, `${line} [${ref}]`).toBeDefined()
    if (!source?.passage) continue
    const statement = plainWords(line.replace(/^- (\*\*.*\*\*: )?|^\. /, ''))
    expect(plainWords(source.passage)).toContain(statement)
    if (source.session_id) expect(plainWords(notesOf(source))).toContain(plainWords(source.passage))
  }
})

const notesOf = ({ session_id }: RecordSource) =>
  demo.world
    .collection('notes')
    .filter(({ visit_id }) => visit_id === session_id)
    .map(({ body, sections }) => body ?? sections.map(({ content }) => content).join('\n'))
    .join('\n')
    .replaceAll(/<[^>]*>/g, ' ')

test('the client understands every event, and the stored answer is what was sent', async () => {
  const everything =
    '#chart #table #stats #timeline #checklist #callout #file #remember #plan #drive #connect'
  for (const question of [everything, 'How are her readings?', 'Is ibuprofen safe? #web']) {
    const { frames, answer, chat } = await ask(HELEN, question)
    const events = frames.map(parseChatStreamEvent)
    expect(events.filter((event) => !event || event.type === 'invalid')).toEqual([])
    const tokens = events.flatMap((event) => (event?.type === 'token' ? event.data.token : []))
    expect(tokens.join('')).toContain(answer.content)
    expect(answer.ui).toHaveLength(events.filter((event) => event?.type === 'ui').length)
    expect(chat.title).toBeTruthy()
    expect(chat.turn_in_progress).toBe(false)
  }
})

test.each([
  ['#fail', ['error'], { finish_reason: 'error', error_code: 'model_unavailable' }],
  ['#break-run_limit_reached', ['error'], { error_code: 'run_limit_reached' }],
  ['#bounded', ['done'], { finish_reason: 'bounded', error_code: null }],
])('the word %s ends the stream with %s', async (word, [last], stored) => {
  const { frames, answer } = await ask(HELEN, `Which allergies does she have? ${word}`)
  expect(frames.at(-1)?.event).toBe(last)
  expect(answer).toMatchObject(stored)
})

test('an answer whose connection is lost is stored 3 seconds later', async () => {
  const chat = await newChat(HELEN)
  await framesOf(await send(chat, 'Which allergies does she have? #cut'))
  expect(await chat.read()).toMatchObject({ turn_in_progress: true, messages: [{ role: 'user' }] })
  demo.world.clock.moveTo(demo.world.clock.now() + 3_000)
  expect(await chat.read()).toMatchObject({ turn_in_progress: false, messages: [{}, { role: 'assistant' }] })
})

test('one answer at a time, until it is stopped', async () => {
  const chat = await newChat(HELEN)
  const slow = await send(chat, 'Which allergies does she have? #slow')
  expect(await (await send(chat, 'And?')).json()).toMatchObject({ error: { code: 'chat_turn_in_progress' } })
  await demo.as('owner')('POST', `chats/${chat.id}/messages/stop`)
  expect((await framesOf(slow)).at(-1)?.event).toBe('error')
  expect((await chat.read()).messages.at(-1)).toMatchObject({ error_code: 'turn_stopped' })
})

test('what a file says follows once it has been read', async () => {
  const { world } = demo
  const owner = demo.as('owner')
  expect((await owner('GET', 'chats/216')).data).toMatchObject({ files_read_follow_up_pending: true })
  world.clock.moveTo(world.clock.now() + 600_000)
  expect((await owner('GET', 'chats/216')).data).toMatchObject({ files_read_follow_up_ready: true })
  await framesOf(await demo.openStream('owner', 'chats/216/follow-up', PLACE))
  const { data } = await owner('GET', 'chats/216')
  expect(data).toMatchObject({ files_read_follow_up_pending: false, files_read_follow_up_ready: false })
  expect(data.messages.at(-1).content).toContain('Potassium 4.2 mmol/L')
})

test('a message that names a patient goes on in the chat of that patient', async () => {
  const chat = await newChat(null)
  const body = { content: 'And @Helen Marsh?', draft: 'And?', patient_id: HELEN }
  const frames = await framesOf(await demo.openStream('owner', `chats/${chat.id}/handoff`, body))
  const { message_id: handoff_message_id } = JSON.parse(frames[0]?.data ?? '')
  const made = await demo.as('owner')('POST', 'chats', { patient_id: HELEN, handoff_message_id })
  expect((await chat.read()).messages).toMatchObject([
    { handoff: { chat_id: made.data.id, patient_id: HELEN } },
  ])
})

test('a chat belongs to one user, and closes with its patient', async () => {
  const codes = await Promise.all([
    demo.as('admin')('GET', 'chats/211'),
    demo.as('owner')('GET', 'chats/217'),
    demo.as('clinician')('POST', 'chats', { patient_id: 2 }),
  ])
  expect(codes.map(({ code }) => code)).toEqual([
    'not_found',
    'chat_patient_forbidden',
    'chat_patient_forbidden',
  ])
})
