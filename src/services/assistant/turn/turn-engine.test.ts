import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { storedMessage } from '../chats/chat-fixture'
import { createEmptyTurn } from './chat-turn'
import { SILENCE_MS } from './silence'
import { STOP_GRACE_MS } from './turn-engine'
import { DONE, openStream, request, startEngine, token } from './turn-fixture'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

type Stream = ReturnType<typeof openStream>

/** Starts a turn whose stream is fed by hand. */
async function startStreaming(engine: ReturnType<typeof startEngine>, given?: Parameters<typeof request>[0]) {
  let stream: Stream | undefined
  const sent = engine.start(
    request({
      send: (_, signal) => {
        stream = openStream(signal)
        return Promise.resolve(stream.answer)
      },
      ...given,
    }),
  )
  await vi.waitFor(() => expect(engine.store.getState().status).toBe('streaming'))
  return { stream: stream!, sent }
}

const REFUSED = { error: { code: 'chat_turn_in_progress', message: 'Busy.', fields: {} } }

test('an answer is written, then the stored one takes its place', async () => {
  const engine = startEngine()
  const { stream, sent } = await startStreaming(engine)
  stream.send(token('She is ', 1), token('well.', 2), ['title', { title: 'Well' }])
  await vi.waitFor(() => expect(engine.store.getState().turn?.answer.content).toBe('She is well.'))
  expect(engine.effects.nameChat).toHaveBeenCalledWith(7, 'Well')

  stream.send(DONE)
  stream.end()
  expect(await sent).toEqual({ accepted: true })
  expect(engine.store.getState()).toEqual({
    status: 'idle',
    run: 1,
    turn: null,
    error: null,
    lastTurn: { chatId: 7, depth: 'quick', evidence: false },
  })
})

test.each([
  { end: 'without an event that says so', frames: [token('She', 1)], error: { code: null, message: null } },
  { end: 'with an event that does not fit', frames: [['done', {}]] as const, error: null },
])('a stream that ends $end leaves the error $error', async ({ frames, error }) => {
  const engine = startEngine()
  const { stream, sent } = await startStreaming(engine)
  stream.send(...frames, ...frames)
  stream.end()
  expect(await sent).toEqual({ accepted: true })
  expect(engine.store.getState()).toMatchObject({ status: 'idle', error })
  expect(engine.effects.reportInvalid).toHaveBeenCalledTimes(error ? 0 : 1)
})

test('a turn that goes on without its stream is no failure', async () => {
  const engine = startEngine({ isStillAnswering: () => true })
  const { stream, sent } = await startStreaming(engine)
  stream.breakOff()
  await sent
  expect(engine.store.getState()).toMatchObject({ status: 'idle', error: null })
})

test.each([
  {
    what: 'a refused message',
    isFollowUp: false,
    refusal: { code: 'chat_turn_in_progress', message: 'Busy.' },
  },
  { what: 'a follow-up beside another turn', isFollowUp: true, refusal: null },
])(
  '$what comes back with the reason $refusal, and the other turn is shown',
  async ({ isFollowUp, refusal }) => {
    const engine = startEngine()
    const turn = { ...createEmptyTurn(''), isFollowUp }
    const send = () => Promise.resolve(Response.json(REFUSED, { status: 409 }))
    expect(await engine.start(request({ turn, send }))).toEqual({ accepted: false, refusal })
    expect(engine.store.getState()).toMatchObject({ status: 'idle', turn: null })
    expect(engine.effects.refreshLeftChat).toHaveBeenCalledExactlyOnceWith(7, 'active')
  },
)

const older = storedMessage({ id: 1, role: 'user', content: 'How is she?' })
const lost = { accepted: false, refusal: { code: null, message: null } }
test.each([
  { what: 'never left', isOnline: false, stored: older, outcome: lost, reads: 0 },
  { what: 'was lost on the way', stored: older, outcome: lost, reads: 1 },
  {
    what: 'was stopped on the way',
    isStopped: true,
    stored: older,
    outcome: { accepted: false, refusal: null },
    reads: 1,
  },
  { what: 'was stopped too late', isStopped: true, stored: { ...older, id: 2 }, reads: 1 },
  { what: 'arrived, though no answer came back', stored: { ...older, id: 2 }, reads: 1 },
])('a message that $what: $outcome', async ({ isOnline = true, isStopped, stored, reads, ...expected }) => {
  const { outcome = { accepted: true } } = expected
  let isSent = false
  const newestMessage = (_: number, role: string) => (role === 'user' ? (isSent ? stored : older) : undefined)
  const engine = startEngine({ isOnline: () => isOnline, newestMessage })
  const send = (_: number, signal: AbortSignal) => {
    isSent = true
    return new Promise<Response>((_resolve, reject) => {
      const fail = () => reject(new TypeError('network error'))
      if (isStopped) signal.addEventListener('abort', fail)
      else fail()
    })
  }
  const sent = engine.start(request({ send }))
  await vi.advanceTimersByTimeAsync(1)
  if (isStopped) engine.stop()
  await vi.advanceTimersByTimeAsync(STOP_GRACE_MS)
  expect(await sent).toEqual(outcome)
  expect(engine.effects.settleChat).toHaveBeenCalledTimes(reads)
})

test('a question that is stopped on its way is stopped once it has arrived, and stays in the thread', async () => {
  const engine = startEngine()
  let open = () => {}
  const send = (_: number, signal: AbortSignal) =>
    new Promise<Response>((resolve) => (open = () => resolve(openStream(signal).answer)))
  const sent = engine.start(request({ send }))
  await vi.advanceTimersByTimeAsync(1)
  engine.stop()
  await vi.advanceTimersByTimeAsync(1_000)
  expect(engine.effects.requestStop).not.toHaveBeenCalled()
  open()
  await vi.advanceTimersByTimeAsync(1)
  expect(engine.store.getState().status).toBe('stopping')
  expect(engine.effects.requestStop).toHaveBeenCalledExactlyOnceWith(7)
  await vi.advanceTimersByTimeAsync(STOP_GRACE_MS)
  expect(await sent).toEqual({ accepted: true })
})

test('a message whose screen has gone comes back only after the chat was read', async () => {
  const engine = startEngine()
  let fail = () => {}
  const send = () =>
    new Promise<Response>((_resolve, reject) => (fail = () => reject(new TypeError('network error'))))
  const sent = engine.start(request({ send }))
  await vi.advanceTimersByTimeAsync(1)
  engine.leave()
  fail()
  expect(await sent).toMatchObject({ accepted: false })
  expect(engine.effects.settleChat).toHaveBeenCalledOnce()
})

test('a connection that dies without a word ends when the chat has its answer', async () => {
  let isStillAnswering = true
  const engine = startEngine({ isStillAnswering: () => isStillAnswering })
  const { stream, sent } = await startStreaming(engine)
  await vi.advanceTimersByTimeAsync(SILENCE_MS - 1_000)
  stream.send(token('She', 1))
  await vi.advanceTimersByTimeAsync(SILENCE_MS - 1_000)
  expect(engine.effects.settleChat).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(2_000)
  expect(engine.effects.settleChat).toHaveBeenCalledOnce()
  expect(engine.store.getState().status).toBe('streaming')
  isStillAnswering = false
  await vi.advanceTimersByTimeAsync(SILENCE_MS)
  expect(await sent).toEqual({ accepted: true })
  expect(engine.store.getState()).toMatchObject({ status: 'idle', error: null })
})

test('a stream that broke leaves no error when its answer is stored', async () => {
  let stored: ReturnType<typeof storedMessage> | undefined
  const engine = startEngine({ newestMessage: (_, role) => (role === 'assistant' ? stored : undefined) })
  const { stream, sent } = await startStreaming(engine)
  stored = storedMessage({ id: 2, role: 'assistant', content: 'She is well.' })
  stream.breakOff()
  await sent
  expect(engine.store.getState()).toMatchObject({ status: 'idle', error: null })
})

test('without a chat nothing is sent, and the turn vanishes', async () => {
  const engine = startEngine()
  const send = vi.fn()
  const sentNowhere = engine.start(request({ chatId: Promise.resolve(null), send }))
  expect(await sentNowhere).toEqual({ accepted: false, refusal: 'noChat' })

  const sent = engine.start(request({ chatId: new Promise(() => {}), send }))
  engine.stop()
  expect(engine.store.getState()).toMatchObject({ status: 'idle', turn: null })
  expect(await sent).toEqual({ accepted: false, refusal: null })
  expect(send).not.toHaveBeenCalled()
  expect(engine.effects.requestStop).not.toHaveBeenCalled()
})

test('a stopped answer may end by itself for 20 seconds, then it is cut', async () => {
  const engine = startEngine()
  const { stream, sent } = await startStreaming(engine)
  engine.stop()
  engine.stop()
  stream.send(token('still', 1))
  await vi.advanceTimersByTimeAsync(19_900)
  expect(engine.store.getState()).toMatchObject({
    status: 'stopping',
    turn: { answer: { content: 'still' } },
  })
  await vi.advanceTimersByTimeAsync(200)
  await sent
  expect(engine.store.getState()).toMatchObject({ status: 'idle', error: null })
  expect(engine.effects.requestStop).toHaveBeenCalledExactlyOnceWith(7)
})

test('a stop that cannot be sent cuts the answer at once', async () => {
  const engine = startEngine({ requestStop: () => Promise.reject(new Error('offline')) })
  const { sent } = await startStreaming(engine)
  engine.stop()
  await sent
  expect(engine.store.getState()).toMatchObject({ status: 'idle', error: null })
})

test('a late answer of an older run touches nothing', async () => {
  const engine = startEngine()
  const { stream: older, sent } = await startStreaming(engine)
  older.send(token('old', 1))
  const { stream: newer } = await startStreaming(engine, { turn: createEmptyTurn('And now?') })
  newer.send(token('new', 1))
  await sent
  await vi.waitFor(() => expect(engine.store.getState().turn?.answer.content).toBe('new'))
  expect(engine.store.getState()).toMatchObject({ run: 2, status: 'streaming' })
})

test('a message that is on its way arrives, although its screen has gone', async () => {
  const engine = startEngine()
  let answer: (response: Response) => void = () => {}
  const sent = engine.start(request({ send: () => new Promise<Response>((resolve) => (answer = resolve)) }))
  await vi.advanceTimersByTimeAsync(1)
  engine.leave()
  expect(engine.effects.refreshLeftChat).toHaveBeenLastCalledWith(7, 'none')
  answer(new Response(''))
  expect(await sent).toEqual({ accepted: true })
  expect(engine.effects.refreshLeftChat).toHaveBeenLastCalledWith(7, 'active')
})
