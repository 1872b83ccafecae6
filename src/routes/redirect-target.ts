import { ATTRIBUTION_KEYS } from '@/utils/sanitize-route'
import { parseSearch } from './search-params'

export type RedirectTarget = { to: string; search: Record<string, unknown>; hash?: string }

/** Where to go after signing in. Nothing for an address that would lead out of the application. */
export function parseRedirectTarget(address: string | null | undefined): RedirectTarget | undefined {
  if (!address) return undefined
  const hashAt = address.indexOf('#')
  const [path = '', query = ''] = (hashAt < 0 ? address : address.slice(0, hashAt)).split('?')
  if (!path.startsWith('/') || /^\/[/\\]/.test(path)) return undefined
  const search = Object.entries(parseSearch(query)).filter(
    ([key]) => !ATTRIBUTION_KEYS.some((known) => known === key),
  )
  return {
    to: path,
    search: Object.fromEntries(search),
    hash: hashAt < 0 ? undefined : address.slice(hashAt + 1),
  }
}
