import { expect, test, vi } from 'vitest'
import { AudioPieceRefusedError, type AudioPiece, type PieceAnswer } from '../put-audio-piece'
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
