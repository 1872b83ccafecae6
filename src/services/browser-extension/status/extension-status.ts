import { MIN_EXTENSION_VERSION } from '../constants'
import type { ExtensionProbe } from '../link/requests'
import type { BrowserExtensionCapability } from '../types'
import { isExtensionVersionBelow } from './extension-version'

export const EXTENSION_STATUS = {
  UNSUPPORTED: 'unsupported',
  CHECKING: 'checking',
  NOT_INSTALLED: 'notInstalled',
  UPDATE_NEEDED: 'updateNeeded',
  NOT_PINNED: 'notPinned',
  READY: 'ready',
} as const
export type ExtensionStatus = (typeof EXTENSION_STATUS)[keyof typeof EXTENSION_STATUS]

export const isExtensionUsable = (probe: ExtensionProbe | undefined) =>
  probe?.installed === true && !isExtensionVersionBelow(probe.version, MIN_EXTENSION_VERSION)

export const hasExtensionCapability = (
  probe: ExtensionProbe | undefined,
  capability: BrowserExtensionCapability,
) => isExtensionUsable(probe) && probe?.installed === true && probe.capabilities.includes(capability)

/** Without a probe the extension has not answered yet. One that cannot tell whether it is pinned counts as ready. */
export function toExtensionStatus(isSupported: boolean, probe: ExtensionProbe | undefined): ExtensionStatus {
  if (!isSupported) return EXTENSION_STATUS.UNSUPPORTED
  if (!probe) return EXTENSION_STATUS.CHECKING
  if (!probe.installed) return EXTENSION_STATUS.NOT_INSTALLED
  if (!isExtensionUsable(probe)) return EXTENSION_STATUS.UPDATE_NEEDED
  return probe.pinned === false ? EXTENSION_STATUS.NOT_PINNED : EXTENSION_STATUS.READY
}
