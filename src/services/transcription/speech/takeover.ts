import type { Clock } from '@/utils/waiting'

const TOKEN_LIFETIME_MS = 599_000
const TOKEN_REFRESH_LEAD_MS = 120_000
/** Shorter silences are inside of words, too. */
const BETWEEN_WORDS_MS = 250
/** Nobody speaks longer without a breath. */
const LONGEST_SENTENCE_MS = 20_000

/**
 * Says when the next connection takes over, long before the token of this one runs out. Of a word that is cut in two,
 * each connection would hear another one: the first silence from then on is waited for.
 */
export function createTakeover(clock: Clock, takeOver: () => void) {
  let callOffTimer = () => {}
  let isDue = false
  let silenceMs = 0

  function callOff() {
    callOffTimer()
    isDue = false
  }

  function begin() {
    callOff()
    takeOver()
  }

  function connected() {
    callOff()
    callOffTimer = clock.after(TOKEN_LIFETIME_MS - TOKEN_REFRESH_LEAD_MS, () => {
      isDue = true
      callOffTimer = clock.after(LONGEST_SENTENCE_MS, begin)
    })
  }

  /** With everything that the connection gets. */
  function heard(durationMs: number, isSpeech: boolean) {
    silenceMs = isSpeech ? 0 : silenceMs + durationMs
    if (isDue && silenceMs >= BETWEEN_WORDS_MS) begin()
  }

  return { connected, callOff, heard }
}
