import { NODE_STATUS, type TimelineNode } from '../messages/run-steps'
import { STEP_PHASE, type ChatStreamEvent, type StepEvent } from '../stream/events'
import type { Answer } from './answer'
import { turnEndingOf, type RunView } from './run-view'
import {
  appendToken,
  closeOpenNarrations,
  isTimelineNode,
  memoryNode,
  openNarrationText,
  updateNode,
  type Timeline,
} from './timeline'

/** The answer after one more event of its stream. */
export function applyStreamEvent(answer: Answer, event: ChatStreamEvent, now = Date.now()): Answer {
  const entries = answer.run?.entries ?? []
  switch (event.type) {
    case 'token': {
      const { seq, token: text } = event.data
      return withEntries(answer, appendToken(entries, { seq, text }))
    }
    case 'step':
      return withEntries(answer, applyStepEvent(entries, event.data, now))
    case 'memory': {
      const { seq, scope } = event.data
      return withEntries(answer, startNode(closeOpenNarrations(entries), memoryNode(seq, now, scope)))
    }
    case 'sources':
      return { ...answer, sources: event.data }
    case 'plan':
      return withRun(answer, { plan: event.data })
    case 'suggested_actions':
      return { ...answer, suggestedActions: event.data.actions }
    case 'ui':
      return { ...answer, blocks: upsertById(answer.blocks, event.data) }
    case 'files':
      return { ...answer, files: event.data.files.reduce(upsertById, answer.files) }
    case 'done': {
      const { elapsedMs, stepsCount } = event.data
      return withRun(answer, { stats: { elapsedMs, stepsCount }, isLive: false })
    }
    case 'error': {
      const { code, keptText: content } = event.data
      return { ...withRun(answer, { isLive: false }), ending: turnEndingOf(code), content }
    }
    case 'context': // nobody is shown what the assistant looked through
    case 'title': // belongs to the chat
      return answer
  }
}

const NEW_RUN: RunView = { entries: [], isLive: true, plan: null, stats: null }

const withRun = (answer: Answer, change: Partial<RunView>): Answer => ({
  ...answer,
  run: { ...(answer.run ?? NEW_RUN), ...change },
})

const withEntries = (answer: Answer, entries: Timeline): Answer => ({
  ...withRun(answer, { entries }),
  content: openNarrationText(entries),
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
