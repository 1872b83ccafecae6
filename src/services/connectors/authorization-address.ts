import { getApiAddress } from '@/config/backend/api-address'
import { env } from '@/config/environment/env'

const CONSENT_HOSTS = ['accounts.google.com', 'www.dropbox.com']

/** Whether the page may send the user to a consent address that the backend named. */
export function isAllowedAuthorizationUrl(address: string): boolean {
  if (!URL.canParse(address)) return false
  const { protocol, host, origin } = new URL(address)
  // Local services stand in for the providers, on their own plain address.
  const isLocalStandIn = env.APP_ENV === 'local' && origin === getApiAddress().origin
  return isLocalStandIn || (protocol === 'https:' && CONSENT_HOSTS.includes(host))
}
