/** The longest that one request may take. */
const PIECE_UPLOAD_TIMEOUT_MS = 120_000
const RESUME_INCOMPLETE_STATUS = 308

export interface AudioPiece {
  bytes: Uint8Array<ArrayBuffer>
  /** Place of the first byte within the upload. */
  offset: number
  /** Length of the whole upload, once it is known. */
  totalBytes?: number
  uploadUrl: string
  signal?: AbortSignal
}

export type PieceAnswer =
  | { status: 'complete' }
  /** More is to come, from this byte on. */
  | { status: 'incomplete'; confirmedBytes: number }
  /** The address is gone. */
  | { status: 'expired' }

export class AudioPieceRefusedError extends Error {
  override name = 'AudioPieceRefusedError'

  constructor(status: number) {
    super(`GCS refused an audio piece with ${status}`)
  }
}

/** Sends one piece of a resumable upload. An empty one asks the storage how much it holds. */
export async function putAudioPiece(piece: AudioPiece): Promise<PieceAnswer> {
  const { bytes, offset, uploadUrl, signal } = piece
  const timeout = AbortSignal.timeout(PIECE_UPLOAD_TIMEOUT_MS)
  const { status, ok, headers } = await fetch(uploadUrl, {
    method: 'PUT',
    headers: { 'Content-Range': contentRange(piece) },
    body: bytes,
    signal: signal ? AbortSignal.any([signal, timeout]) : timeout,
  })
  if (status === RESUME_INCOMPLETE_STATUS) {
    const confirmedBytes = parseUploadedRange(headers.get('Range'))
    if (bytes.length > 0 && confirmedBytes === offset) throw new AudioPieceRefusedError(status)
    return { status: 'incomplete', confirmedBytes }
  }
  // 412: the upload was complete before.
  if (ok || status === 412) return { status: 'complete' }
  if (status === 404 || status === 410) return { status: 'expired' }
  throw new AudioPieceRefusedError(status)
}

function contentRange({ bytes, offset, totalBytes }: AudioPiece) {
  const range = bytes.length === 0 ? '*' : `${offset}-${offset + bytes.length - 1}`
  return `bytes ${range}/${totalBytes ?? '*'}`
}

/** How many bytes the storage holds. One that holds nothing names no range. */
function parseUploadedRange(header: string | null) {
  const [, lastByte] = /bytes=0-(\d+)/.exec(header ?? '') ?? []
  return lastByte === undefined ? 0 : Number(lastByte) + 1
}
