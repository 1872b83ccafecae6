import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { z } from 'zod'
import { readRecord } from '@/config/backend/answers'
import { bareApiClient } from '@/config/backend/api'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useDomainQuery, type QueryExtras } from '@/config/queries/domain-hooks'
import { createQueryKeys } from '@/config/queries/query-keys'

export const APP_VERSION_STATUS = { UP_TO_DATE: 'up_to_date', UPDATE_REQUIRED: 'update_required' } as const

const desktopVersionSchema = z.object({
  status: z.enum(APP_VERSION_STATUS),
  minimumVersion: z.string().regex(/^\d+\.\d+\.\d+$/),
})

const webBuildSchema = z.object({ buildId: z.string().min(1) })

const appVersionKeys = createQueryKeys('app-version', {
  desktopStatus: (version: string) => [version],
  shellVersion: null,
  webBuild: null,
})

type DesktopVersion = z.infer<typeof desktopVersionSchema>
type WebBuild = z.infer<typeof webBuildSchema>

export const DESKTOP_VERSION_QUERY_OPTIONS = {
  refetchInterval: 5 * 60_000,
  refetchOnWindowFocus: 'always',
  retry: false,
} as const

/** Whether the backend still works with this desktop version. Asks nothing while the version is unknown. */
export const useDesktopVersionStatus = (version: string | null, extras?: QueryExtras<DesktopVersion>) =>
  useDomainQuery<DesktopVersion>(
    {
      queryKey: appVersionKeys.desktopStatus(version ?? 'disabled'),
      queryFn: version ? ({ signal }) => fetchDesktopVersion(version, signal) : skipToken,
    },
    extras,
  )

/** The build that is deployed now; a page from an older one can offer a reload. */
export const useWebBuild = (extras?: QueryExtras<WebBuild>) =>
  useDomainQuery<WebBuild>(
    { queryKey: appVersionKeys.webBuild, queryFn: ({ signal }) => fetchWebBuild(signal) },
    extras,
  )

/** The running version of the desktop application. Null in a browser, and until the shell has answered. */
export const useDesktopVersion = (): string | null => useQuery(shellVersionQuery()).data ?? null

/** False in a browser, and until the backend has said so. */
export function useIsDesktopUpdateRequired(): boolean {
  const status = useDesktopVersionStatus(useDesktopVersion(), DESKTOP_VERSION_QUERY_OPTIONS)
  return status.data?.status === APP_VERSION_STATUS.UPDATE_REQUIRED
}

function shellVersionQuery() {
  const bridge = desktopBridge()
  return queryOptions({
    queryKey: appVersionKeys.shellVersion,
    queryFn: bridge ? () => bridge.getAppVersion() : skipToken,
    staleTime: Infinity,
  })
}

const fetchDesktopVersion = (version: string, signal: AbortSignal) =>
  readRecord(
    desktopVersionSchema,
    bareApiClient.get('version/desktop', { params: { app_version: version }, signal }),
  )

export async function fetchWebBuild(signal?: AbortSignal) {
  const answer = await fetch('/version.json', { cache: 'no-store', credentials: 'omit', signal })
  if (!answer.ok) throw new Error(`version.json responded ${answer.status}`)
  return webBuildSchema.parse(await answer.json())
}
