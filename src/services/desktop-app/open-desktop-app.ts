import { getDesktopScheme } from './desktop-scheme'

const DESKTOP_OPEN_PROBE_MS = 1_200

/**
 * Tries to bring up the installed desktop application. No browser tells whether it took the link over, so a
 * page that neither loses the focus nor is hidden soon after counts as "nothing there".
 */
export function openDesktopApp(onNothingOpened: () => void) {
  let hasLeft = false
  const leave = () => {
    hasLeft = true
  }
  const listening = new AbortController()
  window.addEventListener('blur', leave, { signal: listening.signal })
  document.addEventListener('visibilitychange', leave, { signal: listening.signal })

  window.location.assign(`${getDesktopScheme()}://open`)

  setTimeout(() => {
    listening.abort()
    if (!hasLeft) onNothingOpened()
  }, DESKTOP_OPEN_PROBE_MS)
}
