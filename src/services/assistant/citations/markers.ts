import { findCode } from './code-ranges'
import type { MarkdownSyntax } from './markdown-syntax'
import { isWithin, rangeOfMatch, type TextRange } from './text-range'

/** A marker, or the place after which a web page is cited, with the key of the source. */
export interface CitationEvent extends TextRange {
  key: string
}

/** An answer names its sources in brackets: `dose [a1b2c3]`. Some answers keep them from being read as a link: `\[a1b2c3\]`. */
const REF_MARKER = /\\?\[([0-9a-f]{6,})\\?\]/g
const UNFINISHED_MARKER = /^\[[0-9a-f]*\\?$/

export const refKey = (ref: string) => `ref:${ref}`

export function findRefMarkers(text: string, { code, labels, links }: MarkdownSyntax): CitationEvent[] {
  const markers = Array.from(text.matchAll(REF_MARKER), (match) => ({
    ...rangeOfMatch(match),
    ref: match[1] ?? '',
  }))
  return markers
    .filter(({ at, ref }) => !isWithin(code, at) && !isWithin(links, at) && !labels.has(ref))
    .map(({ at, end, ref }) => ({ at, end, key: refKey(ref) }))
}

/** A text that is still being written, without the marker that has only begun. */
export function hideTrailingPartialMarker(text: string): string {
  const at = text.lastIndexOf('[')
  const isUnfinished = at >= 0 && UNFINISHED_MARKER.test(text.slice(at)) && !isWithin(findCode(text), at)
  return isUnfinished ? text.slice(0, at).replace(/[ \t]*\\?$/, '') : text
}
