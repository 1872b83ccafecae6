import { reportSignOutFailure } from '@/config/monitoring/error-reports'
import { finishInOtherWindows, finishWork, unfinishedWork } from '@/services/unfinished-work'
import { pause } from '@/utils/waiting'
import { useAuthStore } from './auth-store'

/**
 * What other domains do when a session ends. Each adds its part when it loads. No failure of one part stops the others.
 *
 * - `beforeSignOut`: what only the session can do. `onSignedOut`: what runs for the user stops.
 * - `onSignInCleared`: whatever the page remembers of the user is forgotten, however the session ends.
 * - `onSuccession`: what waits for the same user goes when another one comes. Where a sign-out on purpose drops it at
 *   once, `registerLogoutCallback` tells that from any other end.
 */

const SAVING_TIME_MS = 5_000

/** 'unsaved': something is left that only its person can have. */
type Preparation = () => Promise<'unsaved' | void>
const preparations: Preparation[] = []
/** Whoever did not ask for the end of their session will be back: only their own sign-out says otherwise. */
export type SessionEnd = { isExpectedBack: boolean }
const logoutCallbacks = new Set<(end: SessionEnd) => void>()

/** For what can only be done while the session lasts. Not asked when it has expired. */
export const beforeSignOut = (prepare: Preparation) => void preparations.push(prepare)

/** Lets everything be saved, but keeps nobody waiting for long. Tells where something is left that isn't. */
export async function saveBeforeSignOut(): Promise<'nowhere' | 'here' | 'elsewhere'> {
  let isUnsaved = false
  const preparing = preparations.map(async (prepare) => {
    if ((await prepare().catch(reportSignOutFailure)) === 'unsaved') isUnsaved = true
  })
  const [isFinishedElsewhere] = await Promise.all([
    finishInOtherWindows({ withinMs: SAVING_TIME_MS, wayOut: 'signingOut' }),
    finishWork({ withinMs: SAVING_TIME_MS }),
    Promise.race([Promise.all(preparing), pause(SAVING_TIME_MS)]),
  ])
  // Of what it loses the person has been told before.
  if (isUnsaved || unfinishedWork().some(({ finish, isLostBy }) => finish && !isLostBy('signingOut')))
    return 'here'
  return isFinishedElsewhere ? 'nowhere' : 'elsewhere'
}

/** Calls back whenever the sign-in state is cleared, even if nobody was signed in: a page may have been reloaded. */
export const onSignInCleared = (callback: () => void) =>
  useAuthStore.subscribe((state, previous) => {
    if (!state.isAuthenticated && state.sessionNumber !== previous.sessionNumber) attempt(callback)
  })

/** Calls back whenever a signed-in user becomes signed out; gives the function that unsubscribes. */
export const onSignedOut = (callback: () => void) =>
  useAuthStore.subscribe((state, previous) => {
    if (previous.isAuthenticated && !state.isAuthenticated) attempt(callback)
  })

/** Only for what depends on why the session has ended. */
export function registerLogoutCallback(callback: (end: SessionEnd) => void) {
  logoutCallbacks.add(callback)
}

export function runLogoutCallbacks(end: SessionEnd) {
  for (const callback of logoutCallbacks) attempt(() => callback(end))
}

function attempt(callback: () => void) {
  try {
    callback()
  } catch (error) {
    reportSignOutFailure(error)
  }
}
