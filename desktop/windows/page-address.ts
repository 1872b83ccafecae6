import { pathToFileURL } from 'node:url'

/** The page that an overlay window shows instead of the full application. */
export type Overlay = 'toast' | 'dictate' | 'widget'

/** Where the pages come from: their built file, or the server of somebody who works on them. */
export interface PageSource {
  file: string
  serverUrl?: string | undefined
}

export function pageAddress({ file, serverUrl }: PageSource, overlay?: Overlay): string {
  const page = serverUrl ?? pathToFileURL(file).href
  return overlay ? `${page}?${overlay}=1` : page
}

export function isOwnPage(address: string, source: PageSource): boolean {
  if (!isOwnOrigin(address, source)) return false
  return Boolean(source.serverUrl) || URL.parse(address)?.pathname === pathToFileURL(source.file).pathname
}

/** For questions that name no more than an origin, which all files share. No site can lead a window to a file. */
export function isOwnOrigin(address: string, { serverUrl }: PageSource): boolean {
  const url = URL.parse(address)
  if (!url) return false
  return serverUrl ? url.origin === URL.parse(serverUrl)?.origin : url.protocol === 'file:'
}

/** The system opens any scheme that a program has registered, so only web addresses may reach it. */
export const isWebAddress = (address: string) =>
  ['http:', 'https:'].includes(URL.parse(address)?.protocol ?? '')
