import { isOpenNarration, isTimelineNode, openNarrationText, type Timeline } from '@/services/assistant'

/** What the assistant is doing. */
export type StreamingPhase = 'thinking' | 'working' | 'answering'

const ANSWER_STARTED_CHARS = 120

/** A short line may still turn out to be a remark between two steps. */
export function isAnswerStarted(entries: Timeline): boolean {
  const text = openNarrationText(entries)
  return text.trim().length >= ANSWER_STARTED_CHARS || text.includes('\n')
}

export function streamingPhase(entries: Timeline): StreamingPhase {
  const hasSteps = entries.some(isTimelineNode)
  if (isAnswerStarted(entries) || (!hasSteps && isOpenNarration(entries.at(-1)))) return 'answering'
  return hasSteps ? 'working' : 'thinking'
}
