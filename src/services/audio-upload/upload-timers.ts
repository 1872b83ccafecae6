import { IDLE_FLUSH_MS } from './next-piece'
import { REANNOUNCE_INTERVAL_MS } from './upload-recording'

/** Recorded audio goes out so often; a failed upload waits as long. */
export const UPLOAD_PUMP_INTERVAL_MS = 30_000

interface Rounds {
  pump: () => void
  reannounce: () => void
  /** Some time after the last audio. */
  flush: () => void
}

/** What wakes the upload by itself, for as long as there is audio to care for. */
export function createUploadTimers({ pump, reannounce, flush }: Rounds) {
  let running: AbortController | null = null
  let idleTimer: ReturnType<typeof setTimeout> | undefined

  return {
    start() {
      if (running) return
      running = new AbortController()
      const rounds = [
        setInterval(pump, UPLOAD_PUMP_INTERVAL_MS),
        setInterval(reannounce, REANNOUNCE_INTERVAL_MS),
      ]
      running.signal.addEventListener('abort', () => rounds.forEach((round) => clearInterval(round)))
      globalThis.addEventListener?.('online', pump, { signal: running.signal })
    },
    restartIdle() {
      clearTimeout(idleTimer)
      idleTimer = setTimeout(flush, IDLE_FLUSH_MS)
    },
    stop() {
      running?.abort()
      running = null
      clearTimeout(idleTimer)
    },
  }
}
