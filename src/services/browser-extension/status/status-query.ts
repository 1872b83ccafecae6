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
  meta: { isOfBrowser: true },
})

/**
 * On a busy computer an answer may come too late. An open port proves that the extension is there. Without one it may
 * just not have been running: the question has started it. For one that is missing the browser answers at once.
 */
async function readExtensionStatus(): Promise<ExtensionProbe> {
  const probe = await fetchExtensionStatus()
  if (probe.installed) return probe
  const known = queryClient.getQueryData(extensionStatusQuery.queryKey)
  return known?.installed && isExtensionPortOpen() ? known : fetchExtensionStatus()
}

/** The extension tells by itself when it is pinned or gets another shortcut. */
export const patchExtensionState = ({ pinned, shortcut }: ExtensionState) =>
  queryClient.setQueryData(extensionStatusQuery.queryKey, (probe) =>
    probe?.installed ? { ...probe, pinned, shortcut } : probe,
  )
