import { createHash, type Hash } from 'node:crypto'
import { RecordedWords } from './own-words/recorded-words.ts'
import type { SpeechReader } from './own-words/speech-reader.ts'
import type { Said } from './recogniser.ts'

/**
 * Recorded audio comes in pieces. The bytes are counted and dropped; length and SHA-256 stay, so that a test can
 * compare what arrived with what was captured.
 */
export type AudioUpload = {
  id: string
  held: number
  /** Unknown until the client knows it. */
  total: number | null
  sha256: string
  state: 'open' | 'complete' | 'discarded'
  /** Null as long as the recording goes on. */
  expires_at: string | null
}

declare module '../core/world/world.ts' {
  interface Collections {
    audio_uploads: AudioUpload
  }
}

const PIECE_ALIGNMENT_BYTES = 262_144

const hashes = new WeakMap<AudioUpload, Hash>()
const listeners = new WeakMap<AudioUpload, RecordedWords>()

export function newAudioUpload(id: string): AudioUpload {
  const sha256 = createHash('sha256').digest('hex')
  return { id, held: 0, total: null, sha256, state: 'open', expires_at: null }
}

/** What is said in this upload is written down while it comes. */
export function writeDown(upload: AudioUpload, reader: SpeechReader): void {
  listeners.set(upload, new RecordedWords(reader))
}

/** Undefined when nobody writes it down. */
export const turnsSaidIn = (upload: AudioUpload): Promise<Said[]> | undefined =>
  listeners.get(upload)?.finish()

type Range = { first: number; end: number; total: number | null } | { asks: true; total: number | null }

// `bytes 0-99/200`, `bytes 0-99/*`, or `bytes */200` to ask how much is held.
function parseRange(header: string | undefined): Range | undefined {
  const found = /^bytes (?:(\d+)-(\d+)|\*)\/(\d+|\*)$/.exec(header ?? '')
  if (!found) return undefined
  const [, first, last, size] = found
  const total = size === '*' ? null : Number(size)
  return first === undefined ? { asks: true, total } : { first: Number(first), end: Number(last) + 1, total }
}

/** Takes a piece, or what is new in it. The answer is the status of the whole upload: 200, 308 or 400. */
export function receiveAudio(
  upload: AudioUpload,
  header: string | undefined,
  body: Uint8Array,
): 200 | 308 | 400 {
  if (upload.state === 'complete') return 200
  const range = parseRange(header)
  if (!range || !fits(upload, range, body.length)) return 400
  if ('first' in range) {
    if (range.first > upload.held) return 308
    store(upload, body.subarray(upload.held - range.first))
  }
  upload.total = range.total ?? upload.total
  if (upload.held !== upload.total) return 308
  upload.state = 'complete'
  return 200
}

function fits(upload: AudioUpload, range: Range, length: number): boolean {
  const { total } = range
  const end = 'first' in range ? range.end : upload.held
  if (total !== null && (end > total || (upload.total !== null && total !== upload.total))) return false
  if (!('first' in range)) return length === 0
  return length === range.end - range.first && (total !== null || length % PIECE_ALIGNMENT_BYTES === 0)
}

function store(upload: AudioUpload, bytes: Uint8Array): void {
  const hash = hashes.get(upload) ?? createHash('sha256')
  hashes.set(upload, hash.update(bytes))
  listeners.get(upload)?.hear(bytes)
  upload.held += bytes.length
  upload.sha256 = hash.copy().digest('hex')
}
