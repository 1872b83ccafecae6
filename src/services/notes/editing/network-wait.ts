const RETRY_MS = 10_000

/** Calls once the browser is online again, and after ten seconds at the latest. */
export function createNetworkWait(retry: () => void) {
  let waiting = new AbortController()
  const stop = () => waiting.abort()
  return {
    stop,
    start() {
      stop()
      waiting = new AbortController()
      const { signal } = waiting
      const callOnce = () => {
        stop()
        retry()
      }
      const timer = setTimeout(callOnce, RETRY_MS)
      signal.addEventListener('abort', () => clearTimeout(timer))
      window.addEventListener('online', callOnce, { signal })
    },
  }
}
