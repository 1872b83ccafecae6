import { isUserAway, userOfPage } from '@/services/auth'
import { noteLostWords } from '@/services/visits'
import { heldTabLocks, holdTabLock } from '@/utils/windows/tab-lock'
import { keepOnDisk } from './audio-on-disk'
import { openBrowserDisk } from './browser-disk'

/** The browser's disk as this page uses it for one kind of audio. Undefined where a page gets none. */
export function openPageDisk(kind: 'recorded-audio' | 'owed-audio') {
  const disk = openBrowserDisk(`halvend-${kind}`)
  if (!disk) return undefined
  // Held as long as the page lives.
  const page = `halvend:${kind}/${crypto.randomUUID()}`
  holdTabLock(page)
  return keepOnDisk({
    disk,
    page,
    livingPages: heldTabLocks,
    user: () => (isUserAway() ? undefined : userOfPage()),
    onLost: noteLostWords,
  })
}
