import { DEFAULT_PIECE_BYTES, PIECE_ALIGNMENT_BYTES } from '../next-piece'
import { AudioPieceRefusedError, putAudioPiece, type PieceAnswer } from '../put-audio-piece'
import { waitForRetry } from './wait-for-retry'

const MOST_REFUSALS = 6

/** The storage takes no more of this file now; it keeps what it has. */
export class FileUploadRefusedError extends Error {
  override name = 'FileUploadRefusedError'

  constructor(cause: unknown) {
    super('GCS kept refusing the file', { cause })
  }
}

export class FileUploadExpiredError extends Error {
  override name = 'FileUploadExpiredError'
}

interface FileChunks {
  file: File
  uploadUrl: string
  /** Some of the file is there already. */
  isResuming: boolean
  onProgress: (sentBytes: number) => void
  signal: AbortSignal
  sendChunk?: typeof putAudioPiece
  waitToRetry?: (signal: AbortSignal) => Promise<void>
}

/** Settles when the storage holds the whole file. After any trouble it is asked how much it has, and gets the rest. */
export async function sendAudioFileChunks({
  file,
  uploadUrl,
  isResuming,
  onProgress,
  signal,
  sendChunk = putAudioPiece,
  waitToRetry = waitForRetry,
}: FileChunks): Promise<void> {
  let offset = 0
  let chunkBytes = DEFAULT_PIECE_BYTES
  let refusals = 0
  let isAsking = isResuming

  for (;;) {
    signal.throwIfAborted()
    const end = Math.min(offset + chunkBytes, file.size)
    const bytes = new Uint8Array(isAsking ? [] : await file.slice(offset, end).arrayBuffer())
    const totalBytes = isAsking || end === file.size ? file.size : undefined
    let answer: PieceAnswer
    try {
      answer = await sendChunk({ bytes, offset, totalBytes, uploadUrl, signal })
    } catch (error) {
      signal.throwIfAborted()
      if (error instanceof AudioPieceRefusedError) refusals += 1
      if (refusals === MOST_REFUSALS) throw new FileUploadRefusedError(error)
      if (isTimeout(error)) chunkBytes = Math.max(chunkBytes / 2, PIECE_ALIGNMENT_BYTES)
      await waitToRetry(signal)
      isAsking = true
      continue
    }
    if (answer.status === 'expired') throw new FileUploadExpiredError()
    if (answer.status === 'complete') {
      onProgress(file.size)
      return
    }
    if (!isAsking) refusals = 0
    isAsking = false
    offset = answer.confirmedBytes
    onProgress(offset)
  }
}

const isTimeout = (error: unknown) => error instanceof DOMException && error.name === 'TimeoutError'
