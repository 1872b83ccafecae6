import { plainLine } from '@/components/markdown/clinical-signs'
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

/** The first line that says something, without markdown. */
export const narrationLine = (text: string): string =>
  text
    .split('\n')
    .map(plainLine)
    .find((line) => /[\p{L}\p{N}]/u.test(line)) ?? ''
