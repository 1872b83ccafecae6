import { queryOptions } from '@tanstack/react-query'
import { z } from 'zod'
import { readRecord } from '@/config/backend/answers'
import { bareApiClient } from '@/config/backend/api'
import { registerBackendSession } from '@/config/backend/backend-session'
import { useDomainQuery } from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { createQueryKeys } from '@/config/queries/query-keys'

const appStatusSchema = z.object({
  maintenance: z.boolean(),
  /** The backend's own words for the user. */
  message: z.string().nullable(),
})

type AppStatus = z.infer<typeof appStatusSchema>

const APP_STATUS_REFRESH_MS = 60_000

const appStatusKeys = createQueryKeys('app-status', { current: null })

export const appStatusQuery = queryOptions<AppStatus>({
  queryKey: appStatusKeys.current,
  queryFn: ({ signal }) =>
    readRecord(appStatusSchema, bareApiClient.get('app-status', { signal, withCredentials: false })),
})

/** Asked again every minute and whenever somebody comes back to the window. */
export const useAppStatus = () =>
  useDomainQuery(appStatusQuery, {
    refetchInterval: APP_STATUS_REFRESH_MS,
    refetchOnWindowFocus: 'always',
  })

/** Shows the maintenance screen at once, without waiting for the next look at the status. */
async function enterMaintenanceMode() {
  const status = queryClient.getQueryData(appStatusQuery.queryKey)
  if (status?.maintenance) return
  queryClient.setQueryData(appStatusQuery.queryKey, { maintenance: true, message: status?.message ?? null })
  void queryClient.invalidateQueries({ queryKey: appStatusQuery.queryKey })
}

registerBackendSession({ onMaintenance: enterMaintenanceMode })
