import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { onStoredElsewhere, readLocal } from '@/utils/storage/local-storage'
import { enterAgain, leaveEndedSession } from './session-expiry'
import { dropUnsentWork, isUserAway, SIGNED_IN_USER_KEY, userOfPage } from './user-presence'

/**
 * All tabs of a browser share one session. When it ends in one of them, the others leave as well. They come back with
 * the same person, and start afresh with another one. The desktop application's windows hear it from their shell.
 */

export async function followOtherTabs() {
  const user = userOfPage()
  const signedIn = readLocal(SIGNED_IN_USER_KEY)
  if (IS_DESKTOP_APP || user === undefined) return
  if (signedIn === user) {
    if (isUserAway()) await enterAgain()
    return
  }
  if (!isUserAway()) await leaveEndedSession()
  if (signedIn === null) return
  dropUnsentWork()
  window.location.replace('/')
}

onStoredElsewhere(SIGNED_IN_USER_KEY, () => void followOtherTabs())
