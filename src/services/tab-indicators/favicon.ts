import {
  drawBars,
  drawCrossedOutMicrophone,
  drawStatusDot,
  levelShape,
  PAUSE_SHAPE,
  type BarsShape,
} from './favicon-drawing'

export type FaviconKind = 'destructive' | 'brand' | 'success' | 'microphoneOff'

const DRAWINGS: Record<FaviconKind, (ownFavicon: string) => Promise<string | null>> = {
  destructive: (own) => drawStatusDot(own, '--danger-background'),
  brand: (own) => drawStatusDot(own, '--brand-background'),
  success: (own) => drawStatusDot(own, '--success-background'),
  microphoneOff: () => Promise.resolve(drawCrossedOutMicrophone()),
}

const drawn = new Map<FaviconKind, string>()
let own: { address: string; type: string } | null = null
/** A picture that is ready late must not replace a newer one. */
let changes = 0
/** Drawn anew when the computer changes its colours. */
let shownShape: BarsShape | null = null
let darkScheme: MediaQueryList | null = null

const iconLink = () => document.querySelector<HTMLLinkElement>('link[rel="icon"]')

function beginChange(shape: BarsShape | null) {
  const link = iconLink()
  if (!link) return null
  own ??= { address: link.href, type: link.type }
  shownShape = shape
  changes += 1
  return { link, own, change: changes }
}

function show(link: HTMLLinkElement, picture: string | null) {
  if (!picture) return
  link.type = 'image/png'
  link.href = picture
}

export async function setStatusFavicon(kind: FaviconKind) {
  const begun = beginChange(null)
  if (!begun) return
  const picture = drawn.get(kind) ?? (await DRAWINGS[kind](begun.own.address).catch(() => null))
  if (!picture || begun.change !== changes) return
  drawn.set(kind, picture)
  show(begun.link, picture)
}

export const setLevelFavicon = (levels: readonly number[]) => showShape(levelShape(levels))
export const setPausedFavicon = () => showShape(PAUSE_SHAPE)

function showShape(shape: BarsShape) {
  const begun = beginChange(shape)
  if (begun) show(begun.link, drawBars(shape, watchedDarkScheme().matches))
}

function watchedDarkScheme() {
  if (darkScheme) return darkScheme
  darkScheme = matchMedia('(prefers-color-scheme: dark)')
  darkScheme.addEventListener('change', () => shownShape && showShape(shownShape))
  return darkScheme
}

/** Puts the page's own picture back. */
export function restoreFavicon() {
  changes += 1
  shownShape = null
  const link = iconLink()
  if (!link || !own) return
  link.type = own.type
  link.href = own.address
}
