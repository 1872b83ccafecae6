import { apiClient, statusOf } from '@/config/backend/api'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { onStoredElsewhere, readLocal, removeLocal, writeLocal } from '@/utils/storage/local-storage'

/**
 * The browser holds the session's cookie until the backend has confirmed a sign-out. So one that did not get through
 * is remembered for all tabs: nobody comes in by that cookie, and the sign-out is sent again. A new sign-in takes the
 * cookie's place. The desktop application has no cookie, and forgets its token by itself.
 */

const STORAGE_KEY = 'halvend.unsent-sign-out'
const REFUSED = 'refused'
const CALLED_OFF = 'called off'

/** Sign-outs share this lock, and a sign-in has it alone. */
const COOKIE_LOCK = 'halvend:session-cookie'
const LONGEST_WAIT_MS = 5_000

let sending: AbortController | undefined

export const isSignOutUnsent = () => readLocal(STORAGE_KEY) !== null

/** The session that the browser holds lets nobody in, until somebody signs in or says that it was meant. */
export function refuseSession() {
  if (!IS_DESKTOP_APP) writeLocal(STORAGE_KEY, REFUSED)
}

export async function endBackendSession(): Promise<unknown> {
  refuseSession()
  sending?.abort()
  sending = new AbortController()
  const { signal } = sending
  if (IS_DESKTOP_APP) return sendSignOut('auth/token/revoke', signal)
  const isStored = isSignOutUnsent()
  return navigator.locks.request(COOKIE_LOCK, { mode: 'shared', signal }, async () => {
    const hasSomebodySignedIn = isStored && !isSignOutUnsent()
    return hasSomebodySignedIn ? undefined : sendSignOut('auth/logout', signal)
  })
}

async function sendSignOut(path: string, signal: AbortSignal) {
  try {
    const request = { signal, skipAuthRedirect: true, isForAnySession: true }
    const answer = await apiClient.post<{ data?: unknown } | undefined>(path, undefined, request)
    removeLocal(STORAGE_KEY)
    return answer.data?.data
  } catch (error) {
    if (statusOf(error) === 401) removeLocal(STORAGE_KEY) // it had ended before
    throw error
  }
}

export function repeatUnsentSignOut() {
  if (isSignOutUnsent()) void endBackendSession().catch(() => {})
}

export interface OpenedSession {
  result: 'authenticated'
  code?: string
}

/**
 * Opens a session while no tab sends a sign-out: its late answer would take the new cookie away, and one sent a moment
 * later would end the new session.
 */
export async function openInsteadOfSignOut<Session extends OpenedSession>(open: () => Promise<Session>) {
  sending?.abort()
  if (isSignOutUnsent()) writeLocal(STORAGE_KEY, CALLED_OFF)
  let opening: Promise<Session> | undefined
  const openOnce = () => (opening ??= openAndForget(open))
  const signal = AbortSignal.timeout(LONGEST_WAIT_MS)
  return navigator.locks.request(COOKIE_LOCK, { signal }, openOnce).catch(openOnce)
}

export const forgetUnsentSignOut = () => removeLocal(STORAGE_KEY)

/** A failure brings no new cookie, nor does a code for the desktop application: the old session still has to end. */
async function openAndForget<Session extends OpenedSession>(open: () => Promise<Session>) {
  try {
    const session = await open()
    if (session.code === undefined) forgetUnsentSignOut()
    return session
  } finally {
    repeatUnsentSignOut()
  }
}

globalThis.window?.addEventListener('online', repeatUnsentSignOut)
onStoredElsewhere(STORAGE_KEY, () => {
  // Another tab has got through, or somebody signs in there.
  if (readLocal(STORAGE_KEY) !== REFUSED) sending?.abort()
})
