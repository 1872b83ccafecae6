import { isTimelineNode, type Timeline, type TimelineNode } from '@/services/assistant'

/** A remark of the assistant, or steps of one tool in a row. */
export type TimelineItem =
  | { type: 'line'; key: string; line: string }
  | { type: 'steps'; key: string; nodes: [TimelineNode, ...TimelineNode[]] }

export function groupTimeline(entries: Timeline): TimelineItem[] {
  const items: TimelineItem[] = []
  for (const [index, entry] of entries.entries()) {
    if (isTimelineNode(entry)) {
      const last = items.at(-1)
      if (last?.type === 'steps' && last.nodes[0].name === entry.name) last.nodes.push(entry)
      else items.push({ type: 'steps', key: entry.nodeId, nodes: [entry] })
      continue
    }
    const line = narrationLine(entry.text)
    // Of remarks in a row the last one says how things stand.
    const isLastOfRow = entries[index + 1]?.type !== 'narration'
    if (line && isLastOfRow) items.push({ type: 'line', key: `say-${entry.seq}`, line })
  }
  return items
}

const MARKDOWN_SIGNS = /[*_`#>~|[\]]/g
const LIST_MARKER = /^\s*(?:[-+]|\d+\.)\s+/

/** The first line that says something, without markdown. */
export function narrationLine(text: string): string {
  for (const line of text.split('\n')) {
    const words = line.replace(MARKDOWN_SIGNS, '').replace(LIST_MARKER, '').replace(/\s+/g, ' ').trim()
    if (words) return words
  }
  return ''
}
