const LONGEST_ANSWER_MS = 5_000
/** Speech is full of short pauses, and not every noise is speech. */
const LEAST_SPEECH_MS = 2_000

/**
 * Notices a line that died without notice: somebody speaks, and for five seconds no word comes. Browser and system
 * go on taking audio for much longer. Only a connection that has had words before is judged, for some noise sounds
 * like speech.
 */
export function createAnswerWatch() {
  let speechMs = 0
  let unansweredMs = -Infinity

  /** True when the line is dead. */
  function heard(durationMs: number, isSpeech: boolean) {
    unansweredMs += durationMs
    speechMs = Math.max(0, speechMs + (isSpeech ? durationMs : -durationMs / 4))
    return unansweredMs >= LONGEST_ANSWER_MS && speechMs >= LEAST_SPEECH_MS
  }

  return {
    heard,
    connected() {
      unansweredMs = -Infinity
    },
    answered() {
      speechMs = 0
      unansweredMs = 0
    },
  }
}
