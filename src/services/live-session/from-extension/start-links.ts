import { useAddressRequest } from '@/hooks/use-address-request'
import {
  BROWSER_EXTENSION_INSTALLED_PARAM,
  BROWSER_EXTENSION_INSTALLED_VALUE,
  BROWSER_EXTENSION_INSTANT_SESSION_VALUE,
  BROWSER_EXTENSION_PLATFORM_PARAM,
  BROWSER_EXTENSION_START_PARAM,
  BROWSER_EXTENSION_START_VALUE,
  BROWSER_EXTENSION_VISIT_TYPE_PARAM,
  CALL_PLATFORM,
  INSTANT_SESSION_TYPE,
  type CallPlatform,
  type InstantSessionType,
} from '@/services/browser-extension'

export type ExtensionStartLink =
  | { kind: 'installed' }
  | { kind: 'call'; platform: CallPlatform | null }
  | { kind: 'instant-session'; visitType: InstantSessionType }

const oneOf = <Value extends string>(table: Record<string, Value>, text: string | null) =>
  Object.values(table).find((value) => value === text)

/** What the extension opened the application for; null for every other address. */
export function readExtensionStartLink(search: string): ExtensionStartLink | null {
  const query = new URLSearchParams(search)
  if (query.get(BROWSER_EXTENSION_INSTALLED_PARAM) === BROWSER_EXTENSION_INSTALLED_VALUE) {
    return { kind: 'installed' }
  }
  switch (query.get(BROWSER_EXTENSION_START_PARAM)) {
    case BROWSER_EXTENSION_START_VALUE: {
      const text = query.get(BROWSER_EXTENSION_PLATFORM_PARAM)
      const platform = text === null ? null : oneOf(CALL_PLATFORM, text)
      return platform === undefined ? null : { kind: 'call', platform }
    }
    case BROWSER_EXTENSION_INSTANT_SESSION_VALUE: {
      const visitType = oneOf(INSTANT_SESSION_TYPE, query.get(BROWSER_EXTENSION_VISIT_TYPE_PARAM))
      return visitType ? { kind: 'instant-session', visitType } : null
    }
    case null:
    default:
      return null
  }
}

export const useExtensionStartLinks = (follow: (link: ExtensionStartLink) => void) =>
  useAddressRequest({ read: readExtensionStartLink, drop: () => ({}), follow })
