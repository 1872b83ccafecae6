/** The page that an overlay window shows instead of the full application. */
export type Overlay = 'toast' | 'dictate' | 'widget'

// Read by the bridge script, too, which has nothing of Node. The application's own page is told by its address: that
// of its built file, or of the server of somebody who works on it.

export const pageAddress = (ownPage: string, overlay?: Overlay): string =>
  overlay ? `${ownPage}?${overlay}=1` : ownPage

export function isOwnPage(address: string, ownPage: string): boolean {
  const [page, own] = [URL.parse(address), URL.parse(ownPage)]
  if (!page || !own) return false
  if (own.protocol !== 'file:') return page.origin === own.origin
  // The browser writes the letter of a drive as it likes.
  return page.protocol === 'file:' && page.host === own.host && isSameFile(page.pathname, own.pathname)
}

const isSameFile = (one: string, other: string) => one.toLowerCase() === other.toLowerCase()

/** For questions that name no more than an origin, which all files share. */
export function isOwnOrigin(address: string, ownPage: string): boolean {
  const [page, own] = [URL.parse(address), URL.parse(ownPage)]
  return (
    page !== null && page.protocol === own?.protocol && page.origin === own.origin && page.host === own.host
  )
}

/** The system opens any scheme that a program has registered, so only web addresses may reach it. */
export const isWebAddress = (address: string) =>
  ['http:', 'https:'].includes(URL.parse(address)?.protocol ?? '')

const OWN_PAGE = '--own-page='

/** Tells a window's bridge script which page is the application's own. */
export const bridgeArguments = (ownPage: string) => [`${OWN_PAGE}${ownPage}`]

/** The main window may leave for another page, also for a file that lies somewhere else. */
export const isBridgeAllowed = (address: string, processArguments: string[]) =>
  processArguments.some((it) => it.startsWith(OWN_PAGE) && isOwnPage(address, it.slice(OWN_PAGE.length)))
