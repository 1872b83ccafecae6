import type { WebSource } from '../messages/sources'
import type { MarkdownSyntax } from './markdown-syntax'
import type { CitationEvent } from './markers'
import { findRangeAround, isWithin } from './text-range'

/** A piece of an answer, with the code points that came before it. */
export interface PlacedText {
  start: number
  text: string
}

/** Web pages that no marker names are cited by positions, counted in code points over the whole answer. */
export function webCitationEvents(
  { start, text }: PlacedText,
  { code, links }: MarkdownSyntax,
  refMarkers: readonly CitationEvent[],
  pages: readonly WebSource[],
): CitationEvent[] {
  return pages.flatMap(({ url, positions = [] }) =>
    positions.flatMap((position) => {
      const offset = position > start ? codePointToOffset(text, position - start) : null
      if (offset === null || isWithin(code, offset)) return []
      const around = findRangeAround(refMarkers, offset) ?? findRangeAround(links, offset)
      const at = around && around.at < offset ? around.end : endOfWord(text, offset)
      return [{ at, end: at, key: url }]
    }),
  )
}

const GOES_ON = /^(?:[\p{L}\p{M}\p{N}]{2}|\*\*|__|~~)$/u

/** Within "40 mg" a source would make another dose of it, and between two tildes an old dose would count again. */
function endOfWord(text: string, offset: number): number {
  let end = offset
  while (GOES_ON.test(text.slice(end - 1, end + 1))) end += 1
  return end
}

/** Null when the text is shorter. */
export function codePointToOffset(text: string, count: number): number | null {
  let offset = 0
  for (let passed = 0; passed < count; passed += 1) {
    if (offset >= text.length) return null
    offset += text.codePointAt(offset)! > 0xffff ? 2 : 1
  }
  return offset
}
