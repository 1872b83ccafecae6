import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { AudioPiece, PieceAnswer } from './put-audio-piece'
import { createAudioUploadQueue } from './upload-queue'

const PIECE = 262_144
const VISIT = 12
const BYTES_A_MS = 32

beforeEach(() => void vi.useFakeTimers({ now: 0 }))
afterEach(() => void vi.useRealTimers())

const settled = () => vi.advanceTimersByTimeAsync(0)
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1_000)

type Scripted = PieceAnswer | 'no answer' | Promise<PieceAnswer>
type Outcome = 'retry' | 'settled' | 'rejected'

class Refusal extends Error {
  constructor(readonly outcome: Outcome) {
    super(outcome)
  }
}

function laterAnswer() {
  let give: (answer: PieceAnswer) => void = () => {}
  const answer = new Promise<PieceAnswer>((resolve) => (give = resolve))
  return { answer, give }
}

interface Settings {
  wishedPieceBytes?: number
  maxPieceBytes?: number
  maxPendingBytes?: number
}

/** A queue whose backend and storage take everything, until a test scripts other answers. */
function startQueue({ wishedPieceBytes = PIECE, ...options }: Settings = {}) {
  const calls: string[] = []
  const refusals: (Outcome | 'no answer')[] = []
  const storageAnswers: Scripted[] = []
  const stored: { offset: number; bytes: Uint8Array }[] = []
  let parts = 0

  const answer = async <Answer>(call: string, value: Answer) => {
    calls.push(call)
    const refusal = refusals.shift()
    if (refusal === 'no answer') return new Promise<never>(() => {})
    if (refusal) throw new Refusal(refusal)
    return value
  }
  const sendChunk = async ({ bytes, offset, totalBytes }: AudioPiece): Promise<PieceAnswer> => {
    calls.push(`${offset}+${bytes.length}/${totalBytes ?? '*'}`)
    const scripted = await storageAnswers.shift()
    if (scripted === 'no answer') throw new TypeError('Failed to fetch')
    if (scripted) return scripted
    stored.push({ offset, bytes })
    if (totalBytes !== undefined) return { status: 'complete' }
    return { status: 'incomplete', confirmedBytes: offset + bytes.length }
  }
  const queue = createAudioUploadQueue({
    maxPieceBytes: PIECE,
    newId: () => String((parts += 1)),
    sendChunk,
    ...options,
    api: {
      startPart: (visitId, clientId) =>
        answer(`open ${visitId}/${clientId}`, {
          id: Number(clientId),
          number: 1,
          status: 'uploading' as const,
          createdAt: '',
          uploadUrl: 'https://storage.example/1',
          pieceBytes: wishedPieceBytes,
        }),
      finishPart: (visitId, partId) => answer(`finish ${visitId}/${partId}`, null),
      completeAudio: (visitId) => answer(`complete ${visitId}`, null),
      isVisitOver: async () => false,
      outcomeOf: (error) => (error instanceof Refusal ? error.outcome : 'retry'),
    },
  })
  return {
    queue,
    refusals,
    storageAnswers,
    stored,
    /** The calls since the last look. */
    news: () => calls.splice(0),
  }
}

/** Audio in which every sample can be told from its neighbours. */
const audio = (bytes: number, from = 0) =>
  Uint16Array.from({ length: bytes / 2 }, (_, index) => from + index).buffer

const samplesOf = (bytes: Uint8Array) => [...new Uint16Array(bytes.slice().buffer)]

test.each([
  ['exactly two pieces', 2 * PIECE, {}, [`0+${PIECE}/*`, `${PIECE}+${PIECE}/${2 * PIECE}`]],
  ['a piece and a rest', 300_000, {}, [`0+${PIECE}/*`, `${PIECE}+37856/300000`]],
  [
    'a larger wish changes nothing',
    300_000,
    { wishedPieceBytes: 8 * PIECE },
    [`0+${PIECE}/*`, `${PIECE}+37856/300000`],
  ],
  [
    'nor does a smaller one',
    300_000,
    { wishedPieceBytes: 100_000 },
    [`0+${PIECE}/*`, `${PIECE}+37856/300000`],
  ],
  ['no audio at all', 0, {}, ['0+0/0']],
])('at the end of a recording: %s', async (_, bytes, options, pieces) => {
  const { queue, news } = startQueue(options)
  queue.record(VISIT)(audio(bytes), bytes / BYTES_A_MS)
  queue.endRecording(VISIT)
  await settled()
  expect(news()).toEqual(['open 12/1', ...pieces, 'finish 12/1', 'complete 12'])
})

test('audio goes out while it is recorded; the end only tells the length', async () => {
  const { queue, news } = startQueue()
  const record = queue.record(VISIT)
  for (let part = 0; part < 4; part += 1) record(audio(PIECE / 4), PIECE / 4 / BYTES_A_MS)
  await settled()
  expect(news()).toEqual(['open 12/1', `0+${PIECE}/*`])
  queue.endRecording(VISIT)
  await settled()
  expect(news()).toEqual([`${PIECE}+0/${PIECE}`, 'finish 12/1', 'complete 12'])
})

test('an announcement that nobody answers holds up no end for long', async () => {
  const { queue, refusals, news } = startQueue()
  refusals.push('retry', 'no answer')
  queue.record(VISIT)
  await settled()
  const isOver = vi.fn<() => void>()
  void queue.announce(VISIT).catch(isOver)
  await seconds(10)
  expect([news(), isOver.mock.calls.length]).toEqual([['open 12/1', 'open 12/1'], 1])
})

test('a pause sends whole blocks of what waits for a larger piece', async () => {
  const { queue, news } = startQueue({ maxPieceBytes: 4 * PIECE, wishedPieceBytes: 4 * PIECE })
  queue.record(VISIT)(audio(2 * PIECE + 100), (2 * PIECE + 100) / BYTES_A_MS)
  await seconds(4.9)
  expect(news()).toEqual(['open 12/1'])
  await seconds(0.1)
  expect(news()).toEqual([`0+${2 * PIECE}/*`])
})

test('a lost piece is sent again after 30 seconds, from the byte that the storage confirmed', async () => {
  const { queue, news, storageAnswers } = startQueue()
  const record = queue.record(VISIT)
  storageAnswers.push('no answer', { status: 'incomplete', confirmedBytes: 100_000 })
  record(audio(PIECE), PIECE / BYTES_A_MS)
  await settled()
  record(audio(100_000), 100_000 / BYTES_A_MS)
  await seconds(29.9)
  expect(news()).toEqual(['open 12/1', `0+${PIECE}/*`, 'open 12/1'])
  await seconds(0.1)
  expect(news()).toEqual(['open 12/1', `0+${PIECE}/*`, `100000+${PIECE}/*`])
})

test('audio over the limit is lost behind the piece that was sent, in whole samples', async () => {
  const { queue, storageAnswers, stored } = startQueue({ maxPendingBytes: 2 * PIECE - 1 })
  const warn = vi.fn()
  queue.onNearlyFull(warn)
  const record = queue.record(VISIT)
  const { answer, give } = laterAnswer()
  storageAnswers.push(answer, 'no answer')
  const captureFrom = async (firstSample: number) => {
    record(audio(PIECE, firstSample), PIECE / BYTES_A_MS)
    await settled()
  }
  await captureFrom(0)
  expect(warn).not.toHaveBeenCalled()
  for (const firstSample of [1_000, 2_000]) await captureFrom(firstSample)
  expect(warn).toHaveBeenCalledOnce()
  give({ status: 'incomplete', confirmedBytes: PIECE })
  await settled()
  for (const firstSample of [3_000, 4_000]) await captureFrom(firstSample)
  queue.endRecording(VISIT)
  await settled()
  expect(stored.map(({ offset, bytes }) => [offset, bytes.length, samplesOf(bytes)[0]])).toEqual([
    [PIECE, PIECE, 2_001],
    [2 * PIECE, PIECE - 2, 4_001],
  ])
})

test('the page is held while a visit waits for audio', async () => {
  const { queue, refusals } = startQueue()
  const changes: boolean[] = []
  queue.onAudioToSendChange(() => changes.push(queue.hasAudioToSend()))
  const record = queue.record(VISIT)
  record(audio(1_000), 1_000 / BYTES_A_MS)
  await settled()
  expect(changes).toEqual([])
  queue.awaitEnd(VISIT)
  queue.cancelAwaitedEnd(VISIT)
  expect(changes).toEqual([true, false])
  refusals.push('retry')
  queue.endRecording(VISIT)
  await settled()
  expect(changes).toEqual([true, false, true])
  await seconds(30)
  expect(changes).toEqual([true, false, true, false])
  expect(vi.getTimerCount()).toBe(0)
})

test('a visit that is recorded again is complete after its last recording', async () => {
  const { queue, news, storageAnswers } = startQueue()
  storageAnswers.push('no answer')
  queue.record(VISIT)(audio(1_000), 1_000 / BYTES_A_MS)
  queue.endRecording(VISIT)
  await settled()
  queue.record(VISIT)(audio(2_000), 2_000 / BYTES_A_MS)
  await settled()
  expect(news()).toEqual(['open 12/1', '0+1000/1000', '0+1000/1000', 'finish 12/1', 'open 12/2'])
  queue.record(13)
  await settled()
  expect(news()).toEqual(['0+2000/2000', 'finish 12/2', 'complete 12', 'open 13/3'])
})

test('a recording that is refused in the middle keeps its audio for the next part', async () => {
  const { queue, news, refusals } = startQueue()
  const refused = vi.fn()
  queue.onAudioRefused(refused)
  refusals.push('rejected')
  const record = queue.record(VISIT)
  record(audio(1_000), 1_000 / BYTES_A_MS)
  await seconds(90)
  expect(refused.mock.calls).toEqual([[VISIT, new Refusal('rejected')]])
  expect([news(), queue.isRecording(VISIT)]).toEqual([['open 12/1'], true])

  record(audio(1_000), 1_000 / BYTES_A_MS)
  queue.endRecording(VISIT)
  await settled()
  expect(news()).toEqual(['open 12/2', '0+2000/2000', 'finish 12/2', 'complete 12'])
})

test.each<[Outcome, string[]]>([
  ['settled', ['open 12/1', 'complete 12']],
  ['rejected', ['open 12/1']],
])('an ended recording that is %s is not sent', async (refusal, calls) => {
  const { queue, news, refusals } = startQueue()
  refusals.push(refusal)
  queue.record(VISIT)(audio(1_000), 1_000 / BYTES_A_MS)
  queue.endRecording(VISIT)
  await seconds(90)
  expect([news(), queue.hasAudioToSend()]).toEqual([calls, false])
})

test('audio that comes after its recording was ended or discarded is kept, or somebody hears of it', async () => {
  const { queue, stored } = startQueue()
  const refused = vi.fn()
  queue.onAudioRefused(refused)
  const record = queue.record(VISIT)
  queue.record(VISIT + 1)
  record(new Uint8Array(PIECE).buffer, PIECE / BYTES_A_MS)
  await settled()
  expect(stored.map(({ bytes }) => bytes.length)).toContain(PIECE)
  expect(refused).not.toHaveBeenCalled()

  queue.discardRecording(VISIT)
  record(new Uint8Array(PIECE).buffer, PIECE / BYTES_A_MS)
  expect(refused).toHaveBeenCalledOnce()
})

test('after a sign-out nothing more is sent, until its user is back', async () => {
  const { queue, news, storageAnswers } = startQueue()
  const { answer, give } = laterAnswer()
  storageAnswers.push(answer)
  const record = queue.record(VISIT)
  record(audio(3 * PIECE), (3 * PIECE) / BYTES_A_MS)
  await settled()
  const bringBack = queue.setAside()
  give({ status: 'incomplete', confirmedBytes: PIECE })
  record(audio(PIECE), PIECE / BYTES_A_MS)
  await seconds(90)
  expect([news(), queue.hasAudioToSend()]).toEqual([['open 12/1', `0+${PIECE}/*`], false])
  bringBack?.()
  await settled()
  expect(news()).toEqual([`0+${PIECE}/*`, `${PIECE}+${PIECE}/*`, `${2 * PIECE}+${PIECE}/*`])
})

test('the backend hears every 20 seconds of a part that is being recorded', async () => {
  const { queue, news } = startQueue()
  const record = queue.record(VISIT)
  await seconds(10)
  record(audio(1_000), 1_000 / BYTES_A_MS)
  await seconds(110)
  expect(news()).toEqual(Array(4).fill('open 12/1'))
})

test('a chunk whose length does not fit its duration is stretched', async () => {
  const { queue, stored } = startQueue()
  const record = queue.record(VISIT)
  record(Uint16Array.of(1, 2, 3).buffer, 0.375)
  record(Uint16Array.of(4, 5).buffer, 0.25)
  queue.endRecording(VISIT)
  await settled()
  expect(stored.map(({ bytes }) => samplesOf(bytes))).toEqual([[1, 1, 2, 2, 3, 3, 4, 4, 5, 5]])
})
