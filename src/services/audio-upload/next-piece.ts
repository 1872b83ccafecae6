/** Every piece but the last is a multiple of this; the storage takes no other. */
export const PIECE_ALIGNMENT_BYTES = 262_144
export const DEFAULT_PIECE_BYTES = 4_194_304
/** After so long without audio, what waits goes out in smaller pieces. */
export const IDLE_FLUSH_MS = 5_000

export interface PieceLimits {
  alignedBytes: number
  maxPieceBytes: number
}

export function normalizePieceBytes(wishedBytes: number, { alignedBytes, maxPieceBytes }: PieceLimits) {
  const bytes = Math.min(wishedBytes, maxPieceBytes)
  return Math.max(alignedBytes, wholeBlocks(bytes, alignedBytes))
}

const wholeBlocks = (bytes: number, blockBytes: number) => bytes - (bytes % blockBytes)

interface Waiting {
  pendingBytes: number
  pieceBytes: number
  alignedBytes: number
  ended: boolean
  /** Time since the last audio. */
  idleMs: number
}

/** What can be sent now. The last piece of an upload may be empty: then it only tells its length. */
export function nextPiece({ pendingBytes, pieceBytes, alignedBytes, ended, idleMs }: Waiting) {
  if (pendingBytes >= pieceBytes) return { length: pieceBytes, isLast: ended && pendingBytes === pieceBytes }
  if (ended) return { length: pendingBytes, isLast: true }
  const length = idleMs >= IDLE_FLUSH_MS ? wholeBlocks(pendingBytes, alignedBytes) : 0
  return length > 0 ? { length, isLast: false } : null
}
