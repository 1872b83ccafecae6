import { z } from 'zod'
import { readRecord } from '@/config/backend/answers'
import { apiClient, isUnauthorizedError } from '@/config/backend/api'
import { registerBackendSession } from '@/config/backend/backend-session'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { readLocal, removeLocal, writeLocal } from '@/utils/storage/local-storage'
import { heldTabLocks, holdTabLock, inTurn } from '@/utils/windows/tab-lock'
import { performLogout } from './sign-out'
import { isSessionHeld } from './session-in-use'
import { isSignOutUnsent, refuseSession } from './unsent-sign-out'
import { lastUserOfBrowser, SIGNED_IN_USER_KEY, userOfPage } from './user-presence'

/**
 * A link that signs in may come from anybody, with a code of their own account. So the session that it opens is in
 * doubt from before the request until the link's page has found out whose it is, and the other tabs send nothing
 * meanwhile. When that page is closed too early, the first tab that wants to send something decides in its place.
 */

const STORAGE_KEY = 'halvend.session-in-doubt'
const LOCK = 'halvend:session-in-doubt'

/** Held by each page that has opened a session, as long as it lives. */
const lockOf = (page: string) => `${LOCK}/${page}`
const thisPage = crypto.randomUUID()
let isHeld = false

/** The page that opens it. */
const opener = () => readLocal(STORAGE_KEY)

/**
 * `open` uses a link's code, and is done when it is known whose session that has opened. It replaces none in which a tab
 * records.
 */
export const openByLink = async <Result>(open: () => Promise<Result>): Promise<Result | 'sessionHeld'> =>
  (await isSessionHeld()) ? 'sessionHeld' : openInDoubt(open)

function openInDoubt<Result>(open: () => Promise<Result>): Promise<Result> {
  if (!isHeld) holdTabLock(lockOf(thisPage))
  isHeld = true
  return inTurn(LOCK, async () => {
    writeLocal(STORAGE_KEY, thisPage)
    try {
      return await open()
    } finally {
      removeLocal(STORAGE_KEY)
    }
  })
}

/**
 * Somebody signs in by themselves, but perhaps on a sign-in page older than the session of another person in the other
 * tabs. Those are left before they send anything more.
 */
export function openBesideOthers<Result>(open: () => Promise<Result>): Promise<Result> {
  if (lastUserOfBrowser() === undefined) return open()
  return openInDoubt(async () => {
    const session = await open()
    const arrived = await findSignedInUser().catch(() => undefined)
    if (arrived !== lastUserOfBrowser()) removeLocal(SIGNED_IN_USER_KEY)
    return session
  })
}

/**
 * A link has put somebody else's session in the place of this person's, who may not want that. All tabs are left, as
 * after a session that expired: nothing of theirs is lost, and nothing goes into the new account.
 */
export async function refuseStranger() {
  refuseForAllTabs()
  await performLogout({ isExpectedBack: true })
}

function refuseForAllTabs() {
  refuseSession()
  removeLocal(SIGNED_IN_USER_KEY)
}

/** What the opener has stored may reach this tab later than its turn: as long as it lives, it alone decides for all. */
async function whoseSessionIsIt() {
  const page = opener()
  const user = page === null ? lastUserOfBrowser() : await findSignedInUser()
  const isOurs = !isSignOutUnsent() && user === userOfPage() && user === lastUserOfBrowser()
  if (page !== null && !(await heldTabLocks()).includes(lockOf(page))) {
    if (!isOurs) refuseForAllTabs()
    removeLocal(STORAGE_KEY)
  }
  return isOurs ? 'ours' : 'foreign'
}

const userSchema = z.object({ id: z.number() })

async function findSignedInUser() {
  const request = apiClient.get('me', { skipAuthRedirect: true, isForAnySession: true })
  try {
    return String((await readRecord(userSchema, request)).id)
  } catch (error) {
    if (isUnauthorizedError(error)) return undefined
    throw error
  }
}

registerBackendSession({
  untilSessionIsKnown: () =>
    IS_DESKTOP_APP || opener() === null ? undefined : inTurn(LOCK, whoseSessionIsIt),
})
