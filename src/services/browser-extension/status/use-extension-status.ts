import { useQuery } from '@tanstack/react-query'
import type { ExtensionProbe } from '../link/requests'
import { isExtensionSupported } from '../link/runtime'
import type { BrowserExtensionCapability } from '../types'
import { hasExtensionCapability, isExtensionUsable, toExtensionStatus } from './extension-status'
import { extensionStatusQuery } from './status-query'

interface Polling {
  /** Asks again this often, also in the background: the clinician is in the store or at the toolbar. */
  pollEveryMs?: number
  pollWhile?: (probe: ExtensionProbe | undefined) => boolean
}

/** Whether the extension is in this browser, new enough and pinned, and what it can do. */
export function useBrowserExtensionStatus({ pollEveryMs, pollWhile = () => true }: Polling = {}) {
  const { data: probe } = useQuery({
    ...extensionStatusQuery,
    refetchInterval: ({ state }) =>
      pollEveryMs !== undefined && pollWhile(state.data) ? pollEveryMs : false,
    refetchIntervalInBackground: true,
  })
  const installed = probe?.installed ? probe : null
  return {
    state: toExtensionStatus(isExtensionSupported(), probe),
    isInstalled: installed !== null,
    isUsable: isExtensionUsable(probe),
    pinned: installed?.pinned ?? null,
    shortcut: installed?.shortcut ?? null,
    version: installed?.version ?? null,
    hasCapability: (capability: BrowserExtensionCapability) => hasExtensionCapability(probe, capability),
  }
}
