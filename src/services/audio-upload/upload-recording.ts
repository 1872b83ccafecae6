import { ask, type AudioUploadApi } from './ask-backend'
import { nextPiece } from './next-piece'
import type { AudioPiece, PieceAnswer } from './put-audio-piece'
import type { ClosedPart, NewPart, OpenPart, Recording } from './recording'

/** With this rhythm the backend hears that a part is still being recorded. */
export const REANNOUNCE_INTERVAL_MS = 20_000
const RECENT_AUDIO_WINDOW_MS = 60_000

export interface UploadTools {
  api: AudioUploadApi
  sendChunk: (piece: AudioPiece) => Promise<PieceAnswer>
  now: () => number
  newPart: () => NewPart
  alignedBytes: number
  /** The piece size for what the backend wishes. */
  pieceBytesFor: (wishedBytes?: number) => number
  onProgress: () => void
  /** Done when the disk knows all of this. */
  keep: () => Promise<unknown>
  /** Audio was refused that the clinician believes to be recorded. */
  onRefused: (visitId: number, error: unknown) => void
}

/**
 * Sends what a recording holds: its part is opened, the pieces go to the storage, the part is finished. A failure
 * that may pass is thrown and leaves everything as it was, for the next try. Audio is kept until the storage has
 * confirmed it or the backend has taken the part. `recording.part` changes when the recording is given up
 * meanwhile; a late answer then changes nothing.
 */
export async function uploadRecording(recording: Recording, tools: UploadTools) {
  if (recording.part.status === 'new') await openPart(recording, recording.part, tools)
  if (recording.part.status === 'open') await sendPieces(recording, recording.part, tools)
  if (recording.part.status === 'closed') await finishPart(recording, recording.part, tools)
}

async function openPart(recording: Recording, part: NewPart, tools: UploadTools) {
  const { api, now, keep } = tools
  // Another page that has sent its own audio then doesn't take that for all there is.
  await keep()
  if (recording.part !== part) return
  const opened = await ask(api, api.startPart(recording.visitId, part.clientId))
  if (recording.part !== part) return
  if (opened.outcome === 'rejected') {
    recording.part = { status: recording.ended ? 'gone' : 'refused' }
    if (!recording.ended || recording.audio.bytes > 0) tools.onRefused(recording.visitId, opened.error)
    throw opened.error
  }
  if (opened.outcome === 'settled') {
    allTaken(recording)
    return
  }
  const { id, uploadUrl, pieceBytes } = opened.answer
  recording.pieceBytes = tools.pieceBytesFor(pieceBytes)
  recording.part = { ...part, status: 'open', id, uploadUrl, sentBytes: 0, announcedAt: now() }
}

/**
 * Else the storage would take the next words for those that it holds already. Before anything new is sent, the disk has
 * to know that it may have been.
 */
async function catchUp(recording: Recording, part: OpenPart, earlierEnd: number, tools: UploadTools) {
  const { sentBytes, uploadUrl } = part
  const answer = await tools.sendChunk({ bytes: new Uint8Array(), offset: sentBytes, uploadUrl })
  if (recording.part !== part) return
  recording.earlierEnd = undefined
  const { audio, ended } = recording
  const earlierBytes = audio.bytesUpTo(earlierEnd)
  if (answer.status === 'incomplete' && answer.confirmedBytes > sentBytes) {
    audio.confirm(Math.min(answer.confirmedBytes - sentBytes, earlierBytes))
    part.sentBytes = answer.confirmedBytes
  }
  if (answer.status === 'complete' && ended && earlierBytes === audio.bytes) {
    recording.part = { status: 'closed', id: part.id, isWhole: true }
  }
  await tools.keep()
}

async function sendPieces(recording: Recording, part: OpenPart, tools: UploadTools) {
  if (recording.earlierEnd !== undefined) await catchUp(recording, part, recording.earlierEnd, tools)
  while (recording.part === part && pieceOf(recording, tools)) {
    await reannounce(recording, tools)
    const piece = pieceOf(recording, tools)
    if (recording.part !== part || !piece) return
    recording.isSending = true
    const answer = await tools
      .sendChunk({
        bytes: recording.audio.offer(piece.length),
        offset: part.sentBytes,
        totalBytes: piece.isLast ? part.sentBytes + piece.length : undefined,
        uploadUrl: part.uploadUrl,
      })
      .finally(() => (recording.isSending = false))
    if (recording.part !== part) return
    if (answer.status === 'incomplete') advance(recording, part, answer.confirmedBytes)
    else recording.part = { status: 'closed', id: part.id, isWhole: piece.isLast }
    tools.onProgress()
  }
}

const pieceOf = ({ audio, pieceBytes, ended, lastAudioAt }: Recording, { alignedBytes, now }: UploadTools) =>
  nextPiece({ pendingBytes: audio.bytes, pieceBytes, alignedBytes, ended, idleMs: now() - lastAudioAt })

function advance(recording: Recording, part: OpenPart, confirmedBytes: number) {
  const newBytes = confirmedBytes - part.sentBytes
  if (newBytes === 0) throw new Error('The storage took nothing of an audio piece')
  if (newBytes < 0) {
    // The storage has lost what it once confirmed, so that nothing fits behind it.
    recording.part = { status: 'closed', id: part.id, isWhole: false }
    return
  }
  recording.audio.confirm(newBytes)
  part.sentBytes = confirmedBytes
}

async function finishPart(recording: Recording, part: ClosedPart, tools: UploadTools) {
  const { api, newPart, onRefused } = tools
  const finished = await ask(api, api.finishPart(recording.visitId, part.id))
  if (recording.part !== part) return
  const isRefused = finished.outcome === 'rejected'
  if (part.isWhole && !isRefused) {
    allTaken(recording)
    return
  }
  const waitsForMore = isRefused && !recording.ended
  recording.part = waitsForMore ? { status: 'refused' } : newPart()
  if (waitsForMore) onRefused(recording.visitId, finished.error)
  // The next part doesn't follow at once: whatever closed this one may close it, too.
  throw new Error('An audio part was closed before its end', { cause: finished.error })
}

function allTaken(recording: Recording) {
  recording.audio.confirm(recording.audio.bytes)
  recording.part = { status: 'finished' }
}

/** Tells the backend that the part still grows. It need not answer. */
export async function reannounce(recording: Recording, { api, now }: UploadTools) {
  const { part, visitId, ended, isSending, lastAudioAt } = recording
  if (part.status !== 'open' || now() - part.announcedAt < REANNOUNCE_INTERVAL_MS / 2) return
  if (!ended && !isSending && now() - lastAudioAt >= RECENT_AUDIO_WINDOW_MS) return
  part.announcedAt = now()
  await ask(api, api.startPart(visitId, part.clientId)).catch(() => undefined)
}
