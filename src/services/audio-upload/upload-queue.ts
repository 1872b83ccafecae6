import type { PcmChunk } from '@/services/transcription'
import { withTimeLimit } from '@/utils/waiting'
import type { AudioUploadApi } from './ask-backend'
import type { AudioOnDisk } from './kept/audio-on-disk'
import { DEFAULT_PIECE_BYTES, normalizePieceBytes, PIECE_ALIGNMENT_BYTES } from './next-piece'
import { putAudioPiece } from './put-audio-piece'
import type { NewPart, Recording } from './recording'
import { createRecordingList } from './recording-list'
import { BYTES_A_SECOND, resampleTo16k } from './resample'
import { createUploadPasses } from './upload-passes'
import { createUploadTimers } from './upload-timers'
import { reannounce, type UploadTools } from './upload-recording'

const DEFAULT_MAX_PENDING_BYTES = 268_435_456
/** The end of a session waits for it. */
const ANNOUNCED_WITHIN_MS = 10_000

interface QueueOptions {
  api: AudioUploadApi
  alignedBytes?: number
  /** The piece size for as long as the backend has not named its own. */
  pieceBytes?: number
  maxPieceBytes?: number
  /** The most audio that waits, over all recordings. Beyond it the oldest of the running recording is lost. */
  maxPendingBytes?: number
  newId?: () => string
  now?: () => number
  sendChunk?: UploadTools['sendChunk']
  /** What waited before the page was reloaded. */
  recalled?: Recording[]
  /** Keeps what waits also when the page crashes. */
  disk?: AudioOnDisk
}

type RefusalListener = (visitId: number, error: unknown) => void

/** Keeps recorded audio until the backend has it, and sends it while the recording goes on. */
export function createAudioUploadQueue({
  api,
  alignedBytes = PIECE_ALIGNMENT_BYTES,
  pieceBytes = DEFAULT_PIECE_BYTES,
  maxPieceBytes = Infinity,
  maxPendingBytes = DEFAULT_MAX_PENDING_BYTES,
  newId = () => crypto.randomUUID(),
  now = () => Date.now(),
  sendChunk = putAudioPiece,
  recalled = [],
  disk,
}: QueueOptions) {
  const newPart = (): NewPart => ({ status: 'new', clientId: newId() })
  const pieceBytesFor = (wishedBytes = pieceBytes) =>
    normalizePieceBytes(wishedBytes, { alignedBytes, maxPieceBytes })
  const recordings = createRecordingList({
    alignedBytes,
    maxPendingBytes,
    pieceBytes: pieceBytesFor(),
    newPart,
    now,
    recalled,
    onChange: () => disk?.saveSoon(),
    onEmpty: () => timers.stop(),
  })
  const refusalListeners = new Set<RefusalListener>()
  const tools: UploadTools = {
    api,
    sendChunk,
    now,
    newPart,
    alignedBytes,
    pieceBytesFor,
    onProgress: recordings.update,
    keep: async () => disk?.saveNow(),
    onRefused: (visitId, error) => refusalListeners.forEach((listener) => listener(visitId, error)),
  }
  const { pump, flush, reset } = createUploadPasses(recordings, tools, disk)
  const timers = createUploadTimers({
    pump: () => void pump(),
    flush,
    reannounce: () => recordings.all().forEach((recording) => void reannounce(recording, tools)),
  })

  disk?.follow(recordings.all)
  disk?.onLeft((left) => bringBack([left]))

  /** Without a recording here: what a closed page has left of it is found, and ends, too. */
  function end(recording: Recording | undefined) {
    if (recording) recordings.end(recording)
    void pump()
  }

  function bringBack(kept: Recording[]) {
    recordings.bringBack(kept)
    timers.start()
  }

  function begin(visitId: number) {
    const recording = recordings.begin(visitId)
    void pump()
    return recording
  }

  function setEndAwaited(visitId: number, endAwaited: boolean) {
    const recording = recordings.openOf(visitId)
    if (recording) recording.endAwaited = endAwaited
    recordings.update()
  }

  return {
    /** Gives what takes the audio. Only one visit records at a time. */
    record(visitId: number) {
      recordings.all().forEach((other) => other.visitId !== visitId && end(other))
      let recording = recordings.openOf(visitId) ?? begin(visitId)
      timers.start()
      return (chunk: PcmChunk, durationMs: number) => {
        // Whoever ended it, the microphone is still heard: what is said must not go nowhere.
        if (recording.ended) recording = recordings.openOf(visitId) ?? begin(visitId)
        if (recording.part.status === 'gone') {
          tools.onRefused(visitId, new Error('Audio was recorded for a visit that takes none'))
          return
        }
        recordings.append(recording, resampleTo16k(chunk, durationMs))
        timers.restartIdle()
        if (recording.audio.bytes >= recording.pieceBytes) flush()
      }
    },
    endRecording: (visitId: number) => end(recordings.openOf(visitId)),
    isRecording: (visitId: number) => recordings.openOf(visitId) !== undefined,
    /** How much of the visit an earlier page has recorded, as far as its audio tells. */
    leftSeconds: (visitId: number) =>
      recordings
        .ofVisit(visitId)
        .filter(({ isLeft }) => isLeft)
        .reduce((sum, { audio }) => sum + Math.floor(audio.end / BYTES_A_SECOND), 0),

    /**
     * Lets the backend know that more audio will come. It may have taken that of another device for all there is: then
     * the visit's end would close the door.
     */
    async announce(visitId: number, signal?: AbortSignal) {
      const next = recordings.ofVisit(visitId).find(({ part }) => part.status !== 'finished')
      if (!next || !('clientId' in next.part)) return
      const announced = api.startPart(visitId, next.part.clientId, { signal })
      await withTimeLimit(announced, ANNOUNCED_WITHIN_MS, 'The backend did not answer')
    },
    /** The visit's end is on its way. From now on its audio holds the page. */
    awaitEnd: (visitId: number) => setEndAwaited(visitId, true),
    cancelAwaitedEnd: (visitId: number) => setEndAwaited(visitId, false),

    discardRecording: (visitId: number) => recordings.forget(recordings.ofVisit(visitId)),
    /** For the end of a session: takes everything out, and gives what puts it back. */
    setAside() {
      reset()
      const kept = recordings.all().map((recording) => ({ ...recording, isSending: false, onDisk: 0 }))
      recordings.forget(recordings.all())
      void disk?.save()
      if (kept.length === 0) return undefined
      return () => {
        bringBack(kept)
        void disk?.save()
        void pump()
      }
    },

    /** True while a visit waits for audio of this page. */
    hasAudioToSend: recordings.audioToSend.get,
    onAudioToSendChange: recordings.audioToSend.subscribe,
    /** Calls back when little room is left for audio that can't be sent. Beyond it the oldest is lost. */
    onNearlyFull: (listener: () => void) =>
      recordings.nearlyFull.subscribe(() => recordings.nearlyFull.get() && listener()),
    /**
     * Hears of audio that was refused though the clinician believes it to be recorded. Audio from before a reload
     * waits for this: somebody is signed in, and will know.
     */
    onAudioRefused(listener: RefusalListener) {
      refusalListeners.add(listener)
      if (recordings.all().length > 0) timers.start()
      void pump()
      return () => void refusalListeners.delete(listener)
    },

    /** Sends what can be sent, now. */
    pump,
    recordings: recordings.all,
  }
}
