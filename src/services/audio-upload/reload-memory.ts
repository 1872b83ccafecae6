import { z } from 'zod'
import { PendingAudio } from './pending-audio'
import { partSchema, type Recording } from './recording'

/**
 * Audio that waits survives a reload of the page in the memory that the browser keeps for this tab alone. It is taken
 * out as soon as the page is back.
 */
const STORAGE_KEY = 'halvend:audio-to-send'
/** Browsers keep some five million characters, and three bytes take four. The clinician is asked before more is lost. */
const MOST_KEPT_BYTES = 3_500_000

const keptSchema = z.array(
  z.object({
    visitId: z.number(),
    part: partSchema,
    pieceBytes: z.number(),
    lastAudioAt: z.number(),
    ended: z.boolean(),
    audio: z.base64(),
  }),
)

export function keepForReload(recordings: Recording[]) {
  const keep = (recording: Recording): z.input<typeof keptSchema>[number] => ({
    ...recording,
    // Nobody will tell the next page that the visit's end got through.
    ended: recording.ended || recording.endAwaited,
    audio: toBase64(recording.audio.copy()),
  })
  const bytes = recordings.reduce((sum, { audio }) => sum + audio.bytes, 0)
  try {
    sessionStorage.removeItem(STORAGE_KEY)
    if (recordings.length === 0 || bytes > MOST_KEPT_BYTES) return
    sessionStorage.setItem(STORAGE_KEY, JSON.stringify(recordings.map(keep)))
  } catch {
    // A browser may keep nothing at all.
  }
}

export function recallAfterReload(): Recording[] {
  try {
    const kept = sessionStorage.getItem(STORAGE_KEY)
    sessionStorage.removeItem(STORAGE_KEY)
    return keptSchema.parse(JSON.parse(kept ?? '[]')).map((recording) => ({
      ...recording,
      audio: PendingAudio.offered(Uint8Array.from(atob(recording.audio), (sign) => sign.charCodeAt(0))),
      isSending: false,
      endAwaited: false,
    }))
  } catch {
    return []
  }
}

function toBase64(bytes: Uint8Array) {
  let text = ''
  for (let start = 0; start < bytes.length; start += 8_192) {
    text += String.fromCharCode(...bytes.subarray(start, start + 8_192))
  }
  return btoa(text)
}
