import { createServer } from 'node:https'
import { StreamingTranscriber, type TurnEvent } from 'assemblyai'
import { expect, onTestFinished, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { z } from 'zod'
import { giveCode } from '../core/people/one-time-codes.ts'
import { Sockets } from '../core/server/sockets.ts'
import { World } from '../core/world/world.ts'
import { newVisit } from '../domains/visit/stored.ts'
import { followUp } from '../scripts/follow-up.ts'
import { selfSigned } from './self-signed.ts'
import { speech } from './speech.ts'
import { type SpokenTurn, SpokenTurns } from './spoken-turns.ts'

const SAMPLE_RATE = 16_000
const sound = (ms: number) => new Int16Array((SAMPLE_RATE * ms) / 1000).fill(2_000)
const silence = (ms: number) => new Int16Array((SAMPLE_RATE * ms) / 1000).fill(20)

const script = {
  ...followUp,
  turns: ['Good morning, Helen.', 'It was 130 over 80.', 'Thank you.'].map((text, index) => ({
    speaker: index % 2,
    language: 'en' as const,
    text,
  })),
}

/** What is said while this audio is heard; a turn that is over ends with "|". */
function said(...audio: Int16Array[]): string[] {
  const heard: string[] = []
  const onTurn = ({ order, words, isOver }: SpokenTurn) => {
    heard.push(`${order}: ${words.map(({ text }) => text).join(' ')}${isOver ? ' |' : ''}`)
  }
  const turns = new SpokenTurns({
    script,
    place: { turn: 0, word: 0 },
    sampleRate: SAMPLE_RATE,
    wordMs: 320,
    isHeard: () => true,
    onTurn,
  })
  for (const samples of audio) turns.hear(samples)
  return heard
}

test.each([
  ['silence says nothing', [silence(20_000)], []],
  ['a word needs 320 ms of sound', [sound(300)], []],
  [
    'each word sends the turn so far, the last one also its end',
    [sound(1_000)],
    ['0: Good', '0: Good morning,', '0: Good morning, Helen.', '0: Good morning, Helen. |'],
  ],
  [
    'a short pause changes nothing',
    [sound(350), silence(1_400), sound(350)],
    ['0: Good', '0: Good morning,'],
  ],
  [
    'a long pause ends the turn; its other words open the next',
    [sound(350), silence(1_500), sound(650)],
    ['0: Good', '0: Good |', '1: morning,', '1: morning, Helen.', '1: morning, Helen. |'],
  ],
])('%s', (_, audio, turns) => {
  expect(said(...audio)).toEqual(turns)
  const inOddPieces = audio.flatMap((samples) => [samples.subarray(0, 333), samples.subarray(333)])
  expect(said(...inOddPieces)).toEqual(turns)
})

test('after its last turn a conversation goes on from the second', () => {
  const ended = said(sound(10 * 320 + 5 * 320)).filter((turn) => turn.endsWith('|'))
  expect(ended).toEqual([
    '0: Good morning, Helen. |',
    '1: It was 130 over 80. |',
    '2: Thank you. |',
    '3: It was 130 over 80. |',
  ])
})

/** The speech service behind a TLS server of its own, as the published client wants it. */
async function speechServer() {
  const world = new World({ empty: () => {} })
  const sockets = new Sockets(world)
  speech({ world, sockets })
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
      'Thank you, Helen. Last time we raised your lisinipril from 10 to 20 milligrams. How have the',
  )
  expect(turns[0]).toMatchObject({
    turn_is_formatted: true,
    speaker_label: 'A',
    language_code: 'en',
    words: expect.arrayContaining([
      { text: 'Good', start: 30, end: 350, confidence: 0.98, word_is_final: true },
    ]),
  })
  expect(world.log.all().some((entry) => entry.kind === 'event')).toBe(false)
})

test('no word is missing after a lost connection', async () => {
  const { address, token, world } = await speechServer()
  world.settings.timings['spoken-word'] = 50
  const listen = (frames: number) =>
    new Promise<string>((resolve) => {
      const socket = new WebSocket(`${address}?token=${token()}`)
      let last = ''
      socket.on('message', (data: Buffer) => {
        const message = z
          .looseObject({ transcript: z.string().optional() })
          .parse(JSON.parse(data.toString()))
        last = message.transcript ?? last
      })
      socket.on('open', () => {
        for (let frame = 0; frame < frames; frame += 1) socket.send(sound(200))
      })
      socket.on('close', () => resolve(last))
    })
  world.rules.add({ on: 'SOCKET /speech', cut_after: 4, close: { code: 1011, reason: '' } })
  world.rules.add({ on: 'SOCKET /speech', cut_after: 7, close: { code: 1011, reason: '' } })
  expect([await listen(10), await listen(10)]).toEqual(['good morning come on in and', 'have a seat'])
})

test.each([
  ['a token that is unknown', 'nonsense', [], 1008],
  ['a message that is not JSON', undefined, ['hello'], 3006],
  ['more than a second of audio at once', undefined, [sound(1_001)], 3007],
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
