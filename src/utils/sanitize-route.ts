/** The query entries that name a campaign. They identify nobody, so analytics may see them. */
export const ATTRIBUTION_KEYS = [
  'utm_source',
  'utm_medium',
  'utm_campaign',
  'utm_content',
  'gclid',
  'fbclid',
] as const

/** What `vite.config.ts` finds between the slashes of our pages' addresses. */
declare const OWN_PAGE_WORDS: string[]
const pageWords = new Set([...OWN_PAGE_WORDS, 'index.html', '$direct'])

/** The files that the application itself consists of. */
const OWN_FILE = /^\/(?:(?:assets|scripts)\/[\w.-]+|[\w.-]+\.(?:css|js|svg|woff2))$/

/** The folder of an installed copy's pages, and its first page. Quotes and brackets belong to it, as in O'Brien. */
const INSTALLED_FOLDER = /file:\/\/[^\s"/]*\/(?:[a-z]:\/)?(?:[^\s"/:?#]+\/)*(?:index\.html)?/gi
const INSTALLED_PAGE_PATH = /^\/[^?#]*\/index\.html/

/** The pages of the desktop application are files in a folder that names whoever uses the computer. */
export const hideInstalledFolder = (text: string) => text.replace(INSTALLED_FOLDER, 'file:///')

/** An address with its host, the words that are our own and the campaign: all else may say who somebody is. */
export function sanitizeRoute(address: string, ownWords = pageWords): string {
  const hashAt = address.indexOf('#')
  if (hashAt < 0) return sanitizePart(address, ownWords)
  const main = sanitizePart(address.slice(0, hashAt), ownWords)
  const fragment = sanitizePart(address.slice(hashAt + 1), ownWords)
  return fragment ? `${main}#${fragment}` : main
}

function sanitizePart(part: string, ownWords: Set<string>) {
  const [path = '', query] = part.split('?')
  const kept = [...new URLSearchParams(query)].filter(([key]) => isAttributionKey(key))
  const cleanPath = sanitizePath(hideInstalledFolder(path).replace(INSTALLED_PAGE_PATH, '/'), ownWords)
  return kept.length > 0 ? `${cleanPath}?${new URLSearchParams(kept)}` : cleanPath
}

function sanitizePath(address: string, ownWords: Set<string>) {
  const [origin = ''] = /^[\w+-]+:\/\/[^/]*/.exec(address) ?? []
  const path = address.slice(origin.length)
  if (OWN_FILE.test(path)) return address
  return origin + path.replace(/[^/]+/g, (part) => (ownWords.has(part) ? part : ':id'))
}

const isAttributionKey = (key: string) => ATTRIBUTION_KEYS.some((known) => known === key)

/** The way back to a page after the next sign-in, which may be somebody else's: a searched name stays behind. */
export function wayBackTo(address: string): string {
  const url = new URL(address, 'https://any.example')
  if (!url.searchParams.has('searchText')) return address
  url.searchParams.delete('searchText')
  return `${url.pathname}${url.search}${url.hash}`
}
