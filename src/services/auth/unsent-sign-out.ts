import type { AxiosRequestConfig } from 'axios'
import { apiClient, isApiClientError } from '@/config/backend/api'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { onStoredElsewhere, readLocal, removeLocal, writeLocal } from '@/utils/local-storage'

/**
 * The browser holds the session's cookie until the backend has confirmed a sign-out. So one that did not get through
 * is remembered for all tabs: nobody comes in by that cookie, and the sign-out is sent again. A new sign-in takes the
 * cookie's place. The desktop application has no cookie, and forgets its token by itself.
 */

const STORAGE_KEY = 'halvend.unsent-sign-out'

let sending: AbortController | undefined

export const isSignOutUnsent = () => readLocal(STORAGE_KEY) !== null

/** The session that the browser holds lets nobody in, until somebody signs in or says that it was meant. */
export function refuseSession() {
  if (!IS_DESKTOP_APP) writeLocal(STORAGE_KEY, 'true')
}

export async function endBackendSession(options?: AxiosRequestConfig): Promise<unknown> {
  refuseSession()
  sending?.abort()
  sending = new AbortController()
  const { signal } = sending
  const path = IS_DESKTOP_APP ? 'auth/token/revoke' : 'auth/logout'
  try {
    const request = { ...options, signal, skipAuthRedirect: true }
    const answer = await apiClient.post<{ data?: unknown } | undefined>(path, undefined, request)
    removeLocal(STORAGE_KEY)
    return answer.data?.data
  } catch (error) {
    if (isApiClientError(error) && error.response?.status === 401) removeLocal(STORAGE_KEY) // it had ended before
    throw error
  }
}

export function repeatUnsentSignOut() {
  if (isSignOutUnsent()) void endBackendSession().catch(() => {})
}

/** The late answer to an old sign-out would take the new session's cookie away. */
export const stopSendingSignOut = () => sending?.abort()

export const forgetUnsentSignOut = () => removeLocal(STORAGE_KEY)

globalThis.window?.addEventListener('online', repeatUnsentSignOut)
onStoredElsewhere(STORAGE_KEY, () => {
  // Another tab has got through, or somebody has signed in there.
  if (!isSignOutUnsent()) stopSendingSignOut()
})
