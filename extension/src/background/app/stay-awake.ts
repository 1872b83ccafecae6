// The browser stops a worker that is idle for 30 seconds, even while a port is open, and with it goes all that
// stands in its memory. Any call to the browser starts those 30 seconds anew.
const CALL_EVERY_MS = 20_000

let reasons = 0
let timer: ReturnType<typeof setInterval> | undefined

/** Keeps the worker running until the promise settles. */
export function stayAwakeUntil(end: Promise<unknown>): void {
  reasons += 1
  timer ??= setInterval(() => void chrome.runtime.getPlatformInfo(), CALL_EVERY_MS)
  void end.catch(() => undefined).then(release)
}

function release() {
  reasons -= 1
  if (reasons > 0) return
  clearInterval(timer)
  timer = undefined
}
