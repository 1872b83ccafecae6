import { useMutation } from '@tanstack/react-query'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { withTimeLimit } from '@/utils/waiting'
import { saveBeforeSignOut } from './sign-out-hooks'
import { endBackendSession } from './unsent-sign-out'

/** The page leaves without the answer of a slow backend: its call goes on by itself. */
const LONGEST_WAIT_MS = 1_000

/** Saves what would be lost, then ends the session on the backend. */
export async function logout(): Promise<unknown> {
  await saveBeforeSignOut()
  return tellBackend()
}

const tellBackend = () =>
  withTimeLimit(endBackendSession(), LONGEST_WAIT_MS, 'The backend has not confirmed the sign-out yet')

/** For the screen that asks and sees to the saving. */
export const useLogoutMutation = () =>
  useMutation({ mutationFn: tellBackend, onSuccess: () => track(ANALYTICS_EVENT.LOGOUT) })
