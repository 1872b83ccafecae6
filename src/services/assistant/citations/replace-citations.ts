import type { CitationEvent } from './markers'
import type { TextRange } from './text-range'

/** Events with nothing but blanks between them. */
interface CitationGroup extends TextRange {
  events: CitationEvent[]
}

/** Puts what `render` gives in the place of each group of citations. */
export function replaceCitations(
  text: string,
  events: readonly CitationEvent[],
  render: (group: CitationGroup) => string,
): string {
  let rewritten = ''
  let cursor = 0
  for (const group of mergeAdjacentCitations(text, events)) {
    const start = Math.max(group.at, cursor)
    rewritten += text.slice(cursor, start) + render(group)
    cursor = Math.max(group.end, start)
  }
  return rewritten + text.slice(cursor)
}

function mergeAdjacentCitations(text: string, events: readonly CitationEvent[]): CitationGroup[] {
  const groups: CitationGroup[] = []
  for (const event of events.toSorted((a, b) => a.at - b.at || a.end - b.end)) {
    const last = groups.at(-1)
    if (last && event.at >= last.end && /^[ \t]*$/.test(text.slice(last.end, event.at))) {
      last.events.push(event)
      last.end = event.end
    } else {
      groups.push({ at: event.at, end: event.end, events: [event] })
    }
  }
  return groups
}
