import { pcmDurationMs } from '../audio/pcm'

/** What was said longer ago has been answered, if it was speech at all. */
const LONGEST_ANSWER_MS = 2_000
/** More than this waits in the browser only while the line takes nothing. */
const MOST_WAITING_BYTES = 16_000

/**
 * Audio that was sent and not answered with words yet. A connection that breaks takes it along, so the next one
 * must hear it again.
 */
export function createUnheardAudio() {
  let sentMs = 0
  let unheard: { chunk: ArrayBuffer; endsAtMs: number }[] = []

  function forgetUntil(ms: number) {
    if (unheard[0] && unheard[0].endsAtMs <= ms) unheard = unheard.filter(({ endsAtMs }) => endsAtMs > ms)
  }

  return {
    sent(chunk: ArrayBuffer, waitingBytes: number) {
      sentMs += pcmDurationMs(chunk.byteLength / 2)
      unheard.push({ chunk, endsAtMs: sentMs })
      if (waitingBytes <= MOST_WAITING_BYTES) forgetUntil(sentMs - LONGEST_ANSWER_MS)
    },
    /** The service has answered everything up to this time of the connection. */
    answered: forgetUntil,
    chunks: () => unheard.map(({ chunk }) => chunk),
  }
}
