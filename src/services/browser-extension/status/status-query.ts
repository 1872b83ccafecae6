import { queryOptions } from '@tanstack/react-query'
import { queryClient } from '@/config/queries/query-client'
import { createQueryKeys } from '@/config/queries/query-keys'
import { isExtensionPortOpen } from '../link/port'
import { fetchExtensionStatus, type ExtensionProbe } from '../link/requests'
import { isExtensionSupported } from '../link/runtime'
import type { ExtensionState } from '../messages/extension-pushes'

const EXTENSION_STATUS_STALE_MS = 30_000

const browserExtensionKeys = createQueryKeys('browser-extension', { status: null })

export const extensionStatusQuery = queryOptions<ExtensionProbe>({
  queryKey: browserExtensionKeys.status,
  queryFn: readExtensionStatus,
  enabled: isExtensionSupported,
  staleTime: EXTENSION_STATUS_STALE_MS,
  retry: false,
  refetchOnWindowFocus: true,
})

/**
 * On a busy computer an answer may come too late. An open port proves that the extension is there. One that was there and
 * has no port may just have been stopped by the browser: the question has started it again.
 */
async function readExtensionStatus(): Promise<ExtensionProbe> {
  const probe = await fetchExtensionStatus()
  const known = queryClient.getQueryData(extensionStatusQuery.queryKey)
  if (probe.installed || !known?.installed) return probe
  return isExtensionPortOpen() ? known : fetchExtensionStatus()
}

/** The extension tells by itself when it is pinned or gets another shortcut. */
export const patchExtensionState = ({ pinned, shortcut }: ExtensionState) =>
  queryClient.setQueryData(extensionStatusQuery.queryKey, (probe) =>
    probe?.installed ? { ...probe, pinned, shortcut } : probe,
  )
