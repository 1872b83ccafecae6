const FILE_RETRY_DELAY_MS = 5_000

/** Five seconds, counted from when the browser is online. Rejects as soon as the upload is given up. */
export async function waitForRetry(signal: AbortSignal): Promise<void> {
  signal.throwIfAborted()
  const ended = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  return new Promise<void>((resolve, reject) => {
    const startTimer = () => {
      timer = setTimeout(resolve, FILE_RETRY_DELAY_MS)
    }
    signal.addEventListener('abort', () => reject(signal.reason), { signal: ended.signal })
    const isOnline = globalThis.navigator?.onLine ?? true
    if (!isOnline) {
      globalThis.addEventListener('online', startTimer, { once: true, signal: ended.signal })
    } else startTimer()
  }).finally(() => {
    clearTimeout(timer)
    ended.abort()
  })
}
