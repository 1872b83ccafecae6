import { PendingAudio } from './pending-audio'
import type { NewPart, Recording } from './recording'
import { createWatchedFlag } from './watched-flag'

interface ListOptions {
  alignedBytes: number
  maxPendingBytes: number
  pieceBytes: number
  newPart: () => NewPart
  now: () => number
  /** From before the page was reloaded. */
  recalled: Recording[]
  onEmpty: () => void
}

export type RecordingList = ReturnType<typeof createRecordingList>

/** Then some ten minutes are left before the first words are lost. */
const NEARLY_FULL = 0.9

/** The recordings whose audio the backend does not have completely, in the order in which they began. */
export function createRecordingList(options: ListOptions) {
  const { alignedBytes, maxPendingBytes, pieceBytes, newPart, now, recalled, onEmpty } = options
  let recordings = recalled
  const audioToSend = createWatchedFlag(() =>
    recordings.some(({ ended, endAwaited, audio }) => ended || endAwaited || audio.bytes >= alignedBytes),
  )

  const waitingBytes = () => recordings.reduce((sum, { audio }) => sum + audio.bytes, 0)
  const nearlyFull = createWatchedFlag(() => waitingBytes() >= NEARLY_FULL * maxPendingBytes)

  /** The flags that others follow depend on everything that waits. */
  function update() {
    audioToSend.update()
    nearlyFull.update()
  }

  function begin(visitId: number) {
    const recording: Recording = {
      visitId,
      audio: new PendingAudio(),
      part: newPart(),
      pieceBytes,
      lastAudioAt: now(),
      isSending: false,
      ended: false,
      endAwaited: false,
    }
    recordings.push(recording)
    return recording
  }

  function end(recording: Recording) {
    recording.ended = true
    if (recording.part.status === 'refused') recording.part = newPart()
    update()
  }

  recordings.filter(({ ended }) => ended).forEach(end)

  return {
    audioToSend,
    nearlyFull,
    update,
    all: () => [...recordings],
    ofVisit: (visitId: number) => recordings.filter((recording) => recording.visitId === visitId),
    /** The one that audio is added to. */
    openOf: (visitId: number) =>
      recordings.find((recording) => recording.visitId === visitId && !recording.ended),
    begin,
    end,

    append(recording: Recording, chunk: ArrayBuffer) {
      const { audio, part } = recording
      if (part.status === 'refused' || part.status === 'finished') recording.part = newPart()
      audio.append(new Uint8Array(chunk))
      recording.lastAudioAt = now()
      const excessBytes = waitingBytes() - maxPendingBytes
      if (excessBytes > 0) audio.dropOldest(excessBytes)
      update()
    },

    bringBack(kept: Recording[]) {
      recordings.unshift(...kept)
      update()
    },

    forget(forgotten: Recording[]) {
      for (const recording of forgotten) recording.part = { status: 'gone' }
      recordings = recordings.filter(({ part }) => part.status !== 'gone')
      if (recordings.length === 0) onEmpty()
      update()
    },
  }
}
