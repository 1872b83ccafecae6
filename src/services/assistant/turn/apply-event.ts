import { NODE_STATUS, type TimelineNode } from '../messages/run-steps'
import { STEP_PHASE, type ChatStreamEvent, type StepEvent } from '../stream/events'
import type { ChatTurn } from './chat-turn'
import {
  appendToken,
  closeOpenNarrations,
  isTimelineNode,
  memoryNode,
  openNarrationText,
  updateNode,
  type Timeline,
} from './timeline'

/** The turn after one more event of its stream. */
export function applyStreamEvent(turn: ChatTurn, event: ChatStreamEvent, now = Date.now()): ChatTurn {
  switch (event.type) {
    case 'token': {
      const { seq, token: text } = event.data
      return withTimeline(turn, appendToken(turn.timeline, { seq, text }))
    }
    case 'step':
      return withTimeline(turn, applyStepEvent(turn.timeline, event.data, now))
    case 'memory': {
      const { seq, scope } = event.data
      return withTimeline(turn, startNode(closeOpenNarrations(turn.timeline), memoryNode(seq, now, scope)))
    }
    case 'context':
      return { ...turn, library: event.data.items.filter(({ source }) => source === 'library') }
    case 'sources':
      return { ...turn, sources: event.data }
    case 'plan':
      return { ...turn, plan: event.data }
    case 'suggested_actions':
      return { ...turn, suggestedActions: event.data.actions }
    case 'ui':
      return { ...turn, ui: upsertById(turn.ui, event.data) }
    case 'files':
      return { ...turn, files: event.data.files.reduce(upsertById, turn.files) }
    case 'done': {
      const { elapsedMs, stepsCount } = event.data
      return { ...turn, stats: { elapsedMs, stepsCount } }
    }
    case 'error':
      return { ...turn, ending: { code: event.data.code }, reply: event.data.keptText }
    case 'title': // a title belongs to the chat
      return turn
  }
}

const withTimeline = (turn: ChatTurn, timeline: Timeline): ChatTurn => ({
  ...turn,
  timeline,
  reply: openNarrationText(timeline),
})

export function applyStepEvent(entries: Timeline, event: StepEvent, now = Date.now()): Timeline {
  const { nodeId, displayText, seq } = event
  switch (event.phase) {
    case STEP_PHASE.start:
      return startNode(closeOpenNarrations(entries), startedNode(event, now))
    case STEP_PHASE.progress:
      return updateNode(entries, nodeId, (node) => ({ ...node, displayText }))
    case STEP_PHASE.end: {
      const { durationMs, resultPreview, status, summary } = event
      const ended = { displayText, durationMs, endSeq: seq, resultPreview, status, summary }
      return updateNode(entries, nodeId, (node) => ({ ...node, ...ended }))
    }
    case STEP_PHASE.error:
      return updateNode(entries, nodeId, (node) => ({
        ...node,
        displayText,
        endSeq: seq,
        status: NODE_STATUS.error,
      }))
  }
}

/** A step that starts a second time runs again where it stands. */
const startNode = (entries: Timeline, node: TimelineNode): Timeline =>
  entries.some((entry) => isTimelineNode(entry) && entry.nodeId === node.nodeId)
    ? updateNode(entries, node.nodeId, () => node)
    : [...entries, node]

function startedNode(event: Extract<StepEvent, { phase: 'start' }>, now: number): TimelineNode {
  const { nodeId, kind, name, displayText, purpose, inputPreview, seq } = event
  return {
    type: 'node',
    nodeId,
    kind,
    name,
    displayText,
    purpose,
    inputPreview,
    resultPreview: null,
    summary: null,
    status: NODE_STATUS.running,
    durationMs: null,
    startSeq: seq,
    endSeq: null,
    startedAt: now,
  }
}

export function upsertById<Item extends { id: string }>(items: readonly Item[], item: Item): readonly Item[] {
  return items.some(({ id }) => id === item.id)
    ? items.map((other) => (other.id === item.id ? item : other))
    : [...items, item]
}
