import { getApiAddress } from '@/config/backend/api-address'
import { env } from '@/config/environment/env'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import type { ConnectorProvider } from './records'

const CONSENT_HOST: Record<ConnectorProvider, string> = {
  google: 'accounts.google.com',
  dropbox: 'www.dropbox.com',
}

/** While a consent page is open outside the application, its outcome is asked for this often, and this long. */
export const CONSENT_POLL_MS = 4_000
export const CONSENT_WAIT_LIMIT_MS = 10 * 60_000

/** Whether the page may send the user to a consent address that the backend named. */
export function isAllowedAuthorizationUrl(address: string): boolean {
  if (!URL.canParse(address)) return false
  const { protocol, host, origin } = new URL(address)
  // Local services stand in for the providers, on their own plain address.
  const isLocalStandIn = env.APP_ENV === 'local' && origin === getApiAddress().origin
  return isLocalStandIn || (protocol === 'https:' && Object.values(CONSENT_HOST).includes(host))
}

/**
 * Leads to the provider's consent page. A browser leaves the application for it; the desktop application stays, and
 * its shell opens the page in the system browser.
 */
export function openAuthorization(address: string) {
  if (!isAllowedAuthorizationUrl(address))
    throw new Error('The consent address is not one of a known provider.')
  if (IS_DESKTOP_APP) window.open(address, '_blank', 'noopener,noreferrer')
  else window.location.assign(address)
}
