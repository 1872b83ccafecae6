import type { Transcriber } from './transcriber'

/** What waits goes out so many times faster than it was spoken. */
const CATCH_UP_SPEED = 8
/** At once. A connection with five seconds that it has not taken yet counts as dead. */
export const BURST_MS = 3_000
/** The service's answer to audio that it doesn't take, also because it comes too fast. */
const AUDIO_REFUSED = 3007

/** How much of the waiting audio may go out now: as much as connection and service take. */
export function createPace() {
  let speed = CATCH_UP_SPEED
  return {
    creditMs(passedMs: number, transcriber: Pick<Transcriber, 'isBehind'>) {
      return transcriber.isBehind() ? passedMs : Math.max(passedMs, Math.min(passedMs * speed, BURST_MS))
    },
    closed(code: number) {
      if (code === AUDIO_REFUSED) speed = 1
    },
  }
}
