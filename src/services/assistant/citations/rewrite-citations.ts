import type { CitationEvent } from './markers'
import type { TextRange } from './text-range'

/** Events with nothing but blanks between them. */
export interface CitationGroup extends TextRange {
  events: CitationEvent[]
}

/** What stands at the start of a line before its words: bullets, numbers, quote marks, heading signs. */
const LINE_START = /^[ \t]*(?:(?:[-*+>#]|\d{1,9}[.)])[ \t]*)*$/
const BOUNDARY = /^(?:$|[\s.,;:!?)])/

/** Puts what `render` gives in the place of each group of citations; null takes the group away. */
export function rewriteCitations(
  text: string,
  events: readonly CitationEvent[],
  render: (events: readonly CitationEvent[]) => string | null,
): string {
  let rewritten = ''
  let cursor = 0
  for (const group of mergeAdjacentCitations(text, events)) {
    const { from, to, insert } = replaceMarkerGroup(text, group, render(group.events))
    const start = Math.max(from, cursor)
    rewritten += text.slice(cursor, start) + insert
    cursor = Math.max(to, start)
  }
  return rewritten + text.slice(cursor)
}

export function mergeAdjacentCitations(text: string, events: readonly CitationEvent[]): CitationGroup[] {
  const groups: CitationGroup[] = []
  for (const event of events.toSorted((a, b) => a.at - b.at || a.end - b.end)) {
    const last = groups.at(-1)
    if (last && event.at >= last.end && endOfBlanks(text, last.end) >= event.at) {
      last.events.push(event)
      last.end = event.end
    } else {
      groups.push({ at: event.at, end: event.end, events: [event] })
    }
  }
  return groups
}

/** A citation stands directly after the word before it, and leaves no blank behind where it goes. */
export function replaceMarkerGroup(text: string, { at, end }: TextRange, insert: string | null) {
  const wordEnd = endOfWordBefore(text, at)
  const lineStart = text.lastIndexOf('\n', at - 1) + 1
  const isLineStart = LINE_START.test(text.slice(lineStart, wordEnd))
  const isBeforeBoundary = BOUNDARY.test(text.slice(end, end + 1))

  if (insert !== null) {
    if (isLineStart) return { from: at, to: end, insert }
    return { from: wordEnd, to: end, insert: isBeforeBoundary ? insert : insert + text.slice(wordEnd, at) }
  }
  if (isLineStart) return { from: at, to: endOfBlanks(text, end), insert: '' }
  return { from: isBeforeBoundary ? wordEnd : at, to: end, insert: '' }
}

const isBlank = (character: string | undefined) => character === ' ' || character === '\t'

function endOfWordBefore(text: string, at: number): number {
  let end = at
  while (isBlank(text[end - 1])) end -= 1
  return end
}

function endOfBlanks(text: string, at: number): number {
  let end = at
  while (isBlank(text[end])) end += 1
  return end
}
