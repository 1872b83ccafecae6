import { useMutation } from '@tanstack/react-query'
import type { AxiosRequestConfig } from 'axios'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { apiClient } from '@/config/backend/api'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { saveBeforeSignOut } from './sign-out-hooks'

export type LogoutOptions = AxiosRequestConfig

/** Ends the session on the backend. */
export async function logout(options?: LogoutOptions): Promise<unknown> {
  await saveBeforeSignOut()
  const path = IS_DESKTOP_APP ? 'auth/token/revoke' : 'auth/logout'
  const answer = await apiClient.post<{ data?: unknown } | undefined>(path, undefined, options)
  return answer.data?.data
}

export const useLogoutMutation = () =>
  useMutation({
    mutationFn: () => logout(),
    onSuccess: () => track(ANALYTICS_EVENT.LOGOUT),
  })
