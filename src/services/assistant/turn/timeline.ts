import { t } from '@/i18n'
import {
  NODE_KIND,
  NODE_STATUS,
  REMEMBER_TOOL,
  type RunEntry,
  type TimelineNarration,
  type TimelineNode,
} from '../messages/run-steps'

/** What the assistant does and says during a run, in the order in which it arrived. */
export type Timeline = readonly RunEntry[]

export const isTimelineNode = (entry: RunEntry): entry is TimelineNode => entry.type === 'node'

export const isOpenNarration = (entry: RunEntry | undefined): entry is TimelineNarration =>
  entry?.type === 'narration' && entry.isOpen

/** The text that is still being written. */
export function openNarrationText(entries: Timeline): string {
  const last = entries.at(-1)
  return isOpenNarration(last) ? last.text : ''
}

export const closeOpenNarrations = (entries: Timeline): Timeline =>
  entries.map((entry) => (isOpenNarration(entry) ? { ...entry, isOpen: false } : entry))

export function appendToken(entries: Timeline, { seq, text }: { seq: number; text: string }): Timeline {
  const last = entries.at(-1)
  return isOpenNarration(last)
    ? [...entries.slice(0, -1), { ...last, text: last.text + text }]
    : [...entries, { type: 'narration', seq, text, isOpen: true }]
}

export const updateNode = (
  entries: Timeline,
  nodeId: string,
  change: (node: TimelineNode) => TimelineNode,
): Timeline =>
  entries.map((entry) => (isTimelineNode(entry) && entry.nodeId === nodeId ? change(entry) : entry))

/** Updates of a memory come without steps and are shown as one. */
export const memoryNode = (seq: number, startedAt: number, scope: 'patient' | 'clinician'): TimelineNode => ({
  type: 'node',
  nodeId: `memory-${seq}`,
  kind: NODE_KIND.tool,
  name: REMEMBER_TOOL,
  displayText: t(
    scope === 'clinician' ? 'chat.timeline.clinicianMemoryUpdated' : 'chat.timeline.memoryUpdated',
  ),
  purpose: null,
  inputPreview: null,
  resultPreview: null,
  summary: null,
  status: NODE_STATUS.ok,
  durationMs: null,
  startSeq: seq,
  endSeq: seq,
  startedAt,
})
