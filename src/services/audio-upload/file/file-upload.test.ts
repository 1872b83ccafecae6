import { afterEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { awaitUser, markSignedIn, performLogout, userArrived } from '@/services/auth'
import { AudioPieceRefusedError, type AudioPiece, type PieceAnswer } from '../put-audio-piece'
import { isAnyFileSending, startBackgroundFileUpload } from './file-uploads'
import { sendAudioFileChunks } from './send-file-chunks'

const MIB = 1024 * 1024

/** A storage that keeps bytes, until `trouble` has something else to say to a piece. */
function storage(
  trouble: (piece: AudioPiece, count: number) => Error | PieceAnswer | undefined = () => undefined,
) {
  let held = new Uint8Array()
  const asked: string[] = []
  return {
    asked,
    held: () => held,
    put: async (piece: AudioPiece): Promise<PieceAnswer> => {
      const { bytes, offset, totalBytes } = piece
      asked.push(bytes.length === 0 ? 'how much?' : `${offset / MIB}+${bytes.length / MIB}`)
      const answer = trouble(piece, asked.length)
      if (answer instanceof Error) throw answer
      if (answer) return answer
      if (offset === held.length) held = new Uint8Array(Buffer.concat([held, bytes]))
      return held.length === totalBytes
        ? { status: 'complete' }
        : { status: 'incomplete', confirmedBytes: held.length }
    },
  }
}

const recording = new File([Buffer.from(Array.from({ length: 10 * MIB }, (_, byte) => byte % 251))], 'a.mp3')

const send = (
  put: (piece: AudioPiece) => Promise<PieceAnswer>,
  progress: (bytes: number) => void = () => {},
) =>
  sendAudioFileChunks({
    file: recording,
    uploadUrl: 'https://storage.example/1',
    isResuming: false,
    onProgress: progress,
    signal: new AbortController().signal,
    sendChunk: put,
    waitToRetry: () => Promise.resolve(),
  })

const refused = () => new AudioPieceRefusedError(500)

test('the storage gets every byte once, whatever happens on the way', async () => {
  const faults = new Map<number, Error>([
    [2, new TypeError('network')],
    [4, new DOMException('too slow', 'TimeoutError')],
    [7, refused()],
  ])
  const { put, held, asked } = storage((_, count) => faults.get(count))
  const progress = vi.fn()
  await send(put, progress)
  expect(Buffer.compare(held(), Buffer.from(await recording.arrayBuffer()))).toBe(0)
  expect(asked).toEqual([
    '0+4',
    '4+4',
    'how much?',
    '4+4',
    'how much?',
    '4+2',
    '6+2',
    'how much?',
    '6+2',
    '8+2',
  ])
  expect(progress).toHaveBeenLastCalledWith(recording.size)
})

test('six refusals without a piece between them end the upload, five do not', async () => {
  const patient = storage((piece, count) =>
    count <= 10 && count !== 6 && piece.bytes.length > 0 ? refused() : undefined,
  )
  await send(patient.put)
  const stubborn = storage(refused)
  await expect(send(stubborn.put)).rejects.toThrow('GCS kept refusing the file')
  expect(stubborn.asked).toHaveLength(6)
})

test('an address that is gone ends the upload for good', async () => {
  await expect(send(storage(() => ({ status: 'expired' })).put)).rejects.toMatchObject({
    name: 'FileUploadExpiredError',
  })
})

afterEach(() => void vi.unstubAllGlobals())

function signIn(userId: number) {
  awaitUser()
  markSignedIn()
  userArrived(userId)
}

test.each([
  {
    end: 'expires',
    next: 'the same person',
    isExpectedBack: true,
    id: 2,
    told: ['POST visits/7/audio/complete'],
  },
  { end: 'expires', next: 'somebody else', isExpectedBack: true, id: 1, told: [] },
  { end: 'is ended by a sign-out', next: 'the same person', isExpectedBack: false, id: 2, told: [] },
])('of a file whose session $end, the backend hears from $next: $told', async (rule) => {
  signIn(2)
  const requests = fakeBackend(() => ({ status: 500, code: 'server_error' }))
  let answer = () => {}
  const stored = new Promise<Response>((resolve) => (answer = () => resolve(new Response())))
  vi.stubGlobal('fetch', () => stored)
  const upload = startBackgroundFileUpload(7, { file: recording, uploadUrl: 'https://storage.example/1' })
  await performLogout({ isExpectedBack: rule.isExpectedBack })
  answer()
  await new Promise((resolve) => setTimeout(resolve))
  expect(requests).toEqual([])
  signIn(rule.id)
  if (rule.told.length > 0) await upload
  await new Promise((resolve) => setTimeout(resolve))
  expect(requests.map(({ on }) => on)).toEqual(rule.told)
  expect(isAnyFileSending()).toBe(false)
})
