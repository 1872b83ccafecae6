import { z } from 'zod'

/**
 * After a deployment a page that is still open asks for files that are gone. One reload brings the new version;
 * if the same file fails again, the route's error screen offers the next one.
 */

const RELOADED_KEY = 'halvend:stale-chunk-reloaded'

const CHUNK_LOAD_ERROR_MESSAGES = [
  'Failed to fetch dynamically imported module',
  'error loading dynamically imported module',
  'Importing a module script failed',
  'Unable to preload CSS',
]

export const isChunkLoadError = (error: unknown) =>
  error instanceof Error && CHUNK_LOAD_ERROR_MESSAGES.some((fragment) => error.message.includes(fragment))

const holders = new Set<() => boolean>()

/** While `isBusy` says so, the page never reloads by itself: a reload would cost what is being recorded. */
export function holdAutomaticReload(isBusy: () => boolean) {
  holders.add(isBusy)
}

export const isAutomaticReloadHeld = () => [...holders].some((isBusy) => isBusy())

export function installStaleChunkReload({ reload = () => window.location.reload() } = {}) {
  const listening = new AbortController()
  const onFailure = (event: VitePreloadErrorEvent) => {
    if (!navigator.onLine || isAutomaticReloadHeld()) return
    if (rememberFailure(event.payload?.message ?? 'unknown')) reload()
  }
  window.addEventListener('vite:preloadError', onFailure, { signal: listening.signal })
  return () => listening.abort()
}

const storedMessages = z
  .array(z.unknown())
  .transform((entries) => entries.filter((entry) => typeof entry === 'string'))

/** False when this failure has had its reload, and when the browser cannot remember that. */
function rememberFailure(message: string): boolean {
  try {
    const known = storedMessages.parse(JSON.parse(sessionStorage.getItem(RELOADED_KEY) ?? '[]'))
    if (known.includes(message)) return false
    sessionStorage.setItem(RELOADED_KEY, JSON.stringify([...known, message]))
    return true
  } catch {
    return false
  }
}
