import {
  blockComponentOf,
  isTimelineNode,
  NODE_STATUS,
  nodeStatus,
  RENDER_UI_TOOL,
  type RunEntry,
  type Timeline,
  type UiBlockEntry,
} from '@/services/assistant'

export type MessagePart =
  | { type: 'text'; key: string; seq: number; text: string }
  | { type: 'block'; key: string; entry: UiBlockEntry }
  /** A block that is being written. */
  | { type: 'pending'; key: string; component: string | undefined; label: string }

interface SplitRun {
  /** What stays in the run. */
  entries: Timeline
  parts: readonly MessagePart[]
  /** Blocks that no step has claimed. */
  unplaced: readonly UiBlockEntry[]
}

/** Blocks stand in the answer where they were made, after the words that led to them. */
export function splitRunIntoParts(
  entries: Timeline,
  blocks: readonly UiBlockEntry[],
  isLive: boolean,
): SplitRun {
  const parts: MessagePart[] = []
  const taken = new Set<RunEntry>()
  const unplaced = new Map(blocks.map((entry) => [entry.id, entry]))
  let words: Exclude<RunEntry, { type: 'node' }> | null = null
  for (const entry of entries) {
    if (!isTimelineNode(entry)) {
      words = !entry.isOpen && entry.text.trim() ? entry : null
      continue
    }
    const leading = words
    words = null
    if (entry.name !== RENDER_UI_TOOL) continue
    if (leading) {
      parts.push({ type: 'text', key: `text-${leading.seq}`, seq: leading.seq, text: leading.text })
      taken.add(leading)
    }
    const { nodeId: key } = entry
    const block = unplaced.get(key)
    if (block) {
      parts.push({ type: 'block', key, entry: block })
      unplaced.delete(key)
    } else if (nodeStatus(entry, isLive) === NODE_STATUS.running) {
      parts.push({ type: 'pending', key, component: blockComponentOf(entry), label: entry.displayText })
    }
  }
  if (parts.length === 0) return { entries, parts, unplaced: blocks }
  return { entries: entries.filter((entry) => !taken.has(entry)), parts, unplaced: [...unplaced.values()] }
}
