/** The query entries that name a campaign. They identify nobody, so analytics may see them. */
export const ATTRIBUTION_KEYS = [
  'utm_source',
  'utm_medium',
  'utm_campaign',
  'utm_content',
  'gclid',
  'fbclid',
] as const

const UUID_SEGMENT = /\/[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}/gi
const NUMBER_SEGMENT = /\/\d+/g
const INVITATION_TOKEN = /\b(team-invitations)\/(?!accept(?:[/?#]|$))[^/?#]+/g

/** The folder of an installed copy's pages, and its first page. Quotes and brackets belong to it, as in O'Brien. */
const INSTALLED_FOLDER = /file:\/\/[^\s"/]*\/(?:[a-z]:\/)?(?:[^\s"/:?#]+\/)*(?:index\.html)?/gi
const INSTALLED_PAGE_PATH = /^\/[^?#]*\/index\.html/

/** The pages of the desktop application are files in a folder that names whoever uses the computer. */
export const hideInstalledFolder = (text: string) => text.replace(INSTALLED_FOLDER, 'file:///')

/** Whoever has the token of a team invitation can join the team; it stands in the path of two requests. */
export const hideSecretParts = (address: string) =>
  hideInstalledFolder(address).replace(INVITATION_TOKEN, '$1/:id').replace(INSTALLED_PAGE_PATH, '/')

/** An address without what identifies anybody: numbers, identifiers and all of the query but the campaign. */
export function sanitizeRoute(address: string): string {
  const hashAt = address.indexOf('#')
  if (hashAt < 0) return sanitizePart(address)
  const main = sanitizePart(address.slice(0, hashAt))
  const fragment = sanitizePart(address.slice(hashAt + 1))
  return fragment ? `${main}#${fragment}` : main
}

function sanitizePart(part: string) {
  const [path = '', query] = part.split('?')
  const kept = [...new URLSearchParams(query)].filter(([key]) => isAttributionKey(key))
  const cleanPath = hideSecretParts(path).replace(UUID_SEGMENT, '/:id').replace(NUMBER_SEGMENT, '/:id')
  return kept.length > 0 ? `${cleanPath}?${new URLSearchParams(kept)}` : cleanPath
}

const isAttributionKey = (key: string) => ATTRIBUTION_KEYS.some((known) => known === key)

/** The way back to a page after the next sign-in, which may be somebody else's: a searched name stays behind. */
export function wayBackTo(address: string): string {
  const url = new URL(address, 'https://any.example')
  if (!url.searchParams.has('searchText')) return address
  url.searchParams.delete('searchText')
  return `${url.pathname}${url.search}${url.hash}`
}
