import { z } from 'zod'
import { BUILD_ID } from '@/config/environment/env'
import { unfinishedWork } from '@/services/unfinished-work'
import { isTypedTextOpen, watchTyping } from './typed-text'
import { fetchWebBuild } from './version-queries'

/**
 * After a deployment a page that is still open asks for files that are gone. One reload brings the new version;
 * if the same file fails again, the route's error screen offers the next one. A file that a content blocker or a
 * bad connection keeps away is no reason to reload, and neither is any file while something typed would be lost.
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

const isAutomaticReloadHeld = () => unfinishedWork().length > 0 || [...holders].some((isBusy) => isBusy())

export function installStaleChunkReload({
  reload = () => window.location.reload(),
  isOutdated = isNewerBuildDeployed,
} = {}) {
  const listening = new AbortController()
  watchTyping(listening)
  const onFailure = async (event: VitePreloadErrorEvent) => {
    const wouldLoseWork = () => isAutomaticReloadHeld() || isTypedTextOpen()
    if (!navigator.onLine || wouldLoseWork() || !(await isOutdated()) || wouldLoseWork()) return
    if (rememberFailure(event.payload?.message ?? 'unknown')) reload()
  }
  window.addEventListener('vite:preloadError', (event) => void onFailure(event), { signal: listening.signal })
  return () => listening.abort()
}

const isNewerBuildDeployed = () =>
  fetchWebBuild().then(
    ({ buildId }) => buildId !== BUILD_ID,
    () => false,
  )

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
