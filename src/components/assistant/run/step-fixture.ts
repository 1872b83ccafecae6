import type { TimelineNode } from '@/services/assistant'

/** A step of the assistant's work that has ended well, and told nothing of itself. */
export const doneStep = (nodeId: string, more: Partial<TimelineNode> = {}): TimelineNode => ({
  type: 'node',
  nodeId,
  kind: 'tool',
  name: 'read_file',
  displayText: 'Read the letter',
  purpose: null,
  inputPreview: null,
  resultPreview: null,
  summary: null,
  status: 'ok',
  durationMs: null,
  startSeq: null,
  endSeq: null,
  startedAt: null,
  ...more,
})
