const CHECK_INTERVAL_MS = 4 * 60 * 60_000
const FOCUS_COOL_DOWN_MS = 5 * 60_000

interface UpdateChecksOptions {
  checkForUpdates: () => unknown
  /** Any window of the application gets the focus. */
  onWindowFocus: (listener: () => void) => void
  now?: () => number
}

/** At once, then every few hours, and when somebody comes back to the application. */
export function startUpdateChecks({ checkForUpdates, onWindowFocus, now = Date.now }: UpdateChecksOptions) {
  checkForUpdates()
  setInterval(checkForUpdates, CHECK_INTERVAL_MS)
  let lastFocusCheckAt = -Infinity
  onWindowFocus(() => {
    if (now() - lastFocusCheckAt < FOCUS_COOL_DOWN_MS) return
    lastFocusCheckAt = now()
    checkForUpdates()
  })
}
