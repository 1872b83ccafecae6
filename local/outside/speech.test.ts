import { createServer } from 'node:https'
import { StreamingTranscriber, type TurnEvent } from 'assemblyai'
import { expect, onTestFinished, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { z } from 'zod'
import { giveCode } from '../core/people/one-time-codes.ts'
import { Sockets } from '../core/server/sockets.ts'
import { World } from '../core/world/world.ts'
import { newVisit } from '../domains/visit/stored.ts'
import { selfSigned } from './self-signed.ts'
import { speech } from './speech.ts'

const SAMPLE_RATE = 16_000
const sound = (ms: number) => new Int16Array((SAMPLE_RATE * ms) / 1000).fill(2_000)
const silence = (ms: number) => new Int16Array((SAMPLE_RATE * ms) / 1000).fill(20)

/** The speech service behind a TLS server of its own, as the published client wants it. */
async function speechServer() {
  const world = new World({ empty: () => {} })
  const sockets = new Sockets(world)
  speech({ world, sockets })
  world.settings.timings['speech-answer'] = 0
  const server = createServer(selfSigned())
  sockets.attach(server)
  await new Promise<void>((resolve) => void server.listen(0, '127.0.0.1', resolve))
  onTestFinished(() => void server.close())
  vi.stubEnv('NODE_TLS_REJECT_UNAUTHORIZED', '0')
  onTestFinished(() => void vi.unstubAllEnvs())
  const { port } = z.object({ port: z.int() }).parse(server.address())
  const now = world.clock.time()
  const { id } = world
    .collection('visits')
    .add(newVisit({ team_id: 1, user_id: 1, start_date: now, created_at: now }))
  return {
    world,
    token: () => giveCode(world, 'speech', `visit/${id}`, 600_000),
    address: `wss://localhost:${port}/speech`,
  }
}

test('the published client of the service gets a conversation, which goes on over a second connection', async () => {
  const { address, token, world } = await speechServer()
  const listen = async (words: number): Promise<TurnEvent[]> => {
    const turns: TurnEvent[] = []
    const client = new StreamingTranscriber({
      websocketBaseUrl: address,
      token: token(),
      connectTimeout: 0,
      sampleRate: SAMPLE_RATE,
      formatTurns: true,
      languageDetection: true,
      languageCodes: ['en', 'es'],
      speakerLabels: true,
      maxSpeakers: 2,
    })
    client.on('turn', (turn) => void turns.push(turn))
    await client.connect()
    for (let word = 0; word < words; word += 1) client.sendAudio(sound(320).buffer)
    await client.close(true, 0)
    return turns.filter((turn) => turn.end_of_turn)
  }
  const turns = [...(await listen(30)), ...(await listen(12))]
  expect(turns.map(({ transcript }) => transcript).join(' ')).toBe(
    'Good morning, come on in and have a seat. Could you confirm your name for me before we start? ' +
      "Good morning. It's Helen Marsh. " +
      'Thank you, Helen. Last time we raised your lisinipril from 10 to 20 milligrams. How have the three',
  )
  expect(turns[0]).toMatchObject({
    turn_is_formatted: true,
    speaker_label: 'A',
    language_code: 'en',
    words: expect.arrayContaining([
      { text: 'Good', start: 0, end: 320, confidence: 0.98, word_is_final: true, speaker: 'A' },
      expect.objectContaining({ text: 'Marsh.', speaker: 'B' }),
    ]),
  })
  expect(world.log.all().some((entry) => entry.kind === 'event')).toBe(false)
})

/** 50 ms each, as pages send it. No two pieces of a voice are the same. */
const voice = (ms: number) =>
  Array.from({ length: ms / 50 }, () => sound(50).map((sample) => sample + Math.random() * 1_000))
const quiet = (ms: number) => Array.from({ length: ms / 50 }, () => silence(50))

type Message = z.output<typeof message>
const message = z.looseObject({
  type: z.string(),
  end_of_turn: z.boolean().optional(),
  transcript: z.string().optional(),
  speaker_label: z.string().optional(),
})

const spokenWords = z.array(z.object({ speaker: z.string() }))

/** All that the service says to this audio until the connection is over. */
async function answersTo(address: string, audio: Int16Array[]): Promise<Message[]> {
  const socket = new WebSocket(address)
  const messages: Message[] = []
  socket.on('message', (data: Buffer) => void messages.push(message.parse(JSON.parse(data.toString()))))
  socket.on('open', () => {
    for (const piece of audio) socket.send(piece)
    socket.send('{"type":"Terminate"}')
  })
  await new Promise((resolve) => void socket.on('close', resolve))
  return messages
}

/** "A" is the speaker; a turn that is over ends with "|". */
const turnsOf = (messages: Message[]) =>
  messages
    .filter(({ type }) => type === 'Turn')
    .map((turn) => `${turn.speaker_label}: ${turn.transcript}${turn.end_of_turn ? ' |' : ''}`)

const FIRST_TURN =
  'Good morning, come on in and have a seat. Could you confirm your name for me before we start?'

test.each([
  ['silence says nothing', quiet(20_000), []],
  ['a word needs 320 ms of sound', voice(300), []],
  [
    'the first words come early, the others when the turn is over',
    voice(19 * 320 + 20),
    ['PENDING: good morning come', `A: ${FIRST_TURN} |`],
  ],
  [
    'a short pause brings what was understood, a long one ends the turn',
    [...voice(1_650), ...quiet(700), ...voice(350), ...quiet(800), ...voice(650)],
    [
      'PENDING: good morning come',
      'A: good morning come on in',
      'A: good morning come on in and',
      'A: Good morning, come on in and |',
      'PENDING: have a |',
    ],
  ],
])('%s', async (_, audio, turns) => {
  const { address, token } = await speechServer()
  const answers = await answersTo(`${address}?token=${token()}&speaker_labels=true`, audio)
  expect(turnsOf(answers)).toEqual(turns)
})

test('a quick answer comes with its question, and a voice that was not known in time is told before the end', async () => {
  const { address, token, world } = await speechServer()
  world.settings.timings['spoken-word'] = 50
  const answers = await answersTo(`${address}?token=${token()}&speaker_labels=true`, voice(50 * 21))
  expect(turnsOf(answers).at(-1)).toBe(`A: ${FIRST_TURN} Good morning. |`)
  const speakersIn = (given: unknown) => z.looseObject({ words: spokenWords }).parse(given).words.slice(18)
  const revision = z.looseObject({ revisions: z.array(z.unknown()) }).parse(answers.at(-2)).revisions[0]
  expect([answers.at(-3), revision].map(speakersIn)).toEqual([
    [{ speaker: 'A' }, { speaker: 'PENDING' }, { speaker: 'PENDING' }],
    [{ speaker: 'A' }, { speaker: 'B' }, { speaker: 'B' }],
  ])
  expect(revision).toMatchObject({ turn_order: 0, speaker_label: 'A' })
})

test('what a lost connection had heard is said again when the next one hears it', async () => {
  const { address, token, world } = await speechServer()
  world.settings.timings['spoken-word'] = 50
  world.rules.add({ on: 'SOCKET /speech', cut_after: 3, close: { code: 1011, reason: '' } })
  const audio = voice(50 * 19)
  const [before, after] = [
    await answersTo(`${address}?token=${token()}`, [...audio, ...quiet(200)]),
    await answersTo(`${address}?token=${token()}`, [...audio, ...voice(50 * 5)]),
  ]
  expect([turnsOf(before).at(-1), turnsOf(after).at(-1)]).toEqual([
    `undefined: ${FIRST_TURN} |`,
    `undefined: ${FIRST_TURN} Good morning. It's Helen Marsh. |`,
  ])
})

test.each([
  ['a token that is unknown', 'nonsense', [], 1008],
  ['a message that is not JSON', undefined, ['hello'], 3006],
  ['more than a second of audio at once', undefined, [sound(1_001)], 3007],
  ['less than 50 ms of audio', undefined, [sound(49)], 3007],
  [
    'a long prompt',
    undefined,
    [JSON.stringify({ type: 'UpdateConfiguration', prompt: 'x'.repeat(1_751) })],
    3006,
  ],
  [
    'a long key term',
    undefined,
    ['{"type":"UpdateConfiguration","keyterms_prompt":["' + 'x'.repeat(51) + '"]}'],
    3006,
  ],
  ['Terminate', undefined, ['{"type":"Terminate"}'], 1000],
  ['a rule', undefined, [], 3008],
])('%s closes the connection', async (cause, givenToken, messages, code) => {
  const { address, token, world } = await speechServer()
  if (cause === 'a rule')
    world.rules.add({ on: 'SOCKET /speech', close: { code, reason: 'Session expired' } })
  const socket = new WebSocket(`${address}?token=${givenToken ?? token()}`)
  const received: { type: string; error_code?: number }[] = []
  socket.on('message', (data: Buffer) => void received.push(JSON.parse(data.toString())))
  socket.on('open', () => messages.forEach((message) => socket.send(message)))
  const closed = await new Promise((resolve) => void socket.on('close', resolve))
  expect(closed).toBe(code)
  expect(received.at(-1)).toMatchObject(
    code === 1000 ? { type: 'Termination' } : { type: 'Error', error_code: code },
  )
})
