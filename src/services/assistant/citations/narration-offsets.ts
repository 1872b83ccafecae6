import { countCodePoints } from '../stream/chat-errors'
import { closedEntries } from '../turn/run-view'
import { isTimelineNode, type Timeline } from '../turn/timeline'

/**
 * The positions of web citations count over all that the assistant has said before the answer. `bySeq` holds where
 * each of these narrations begins, `answer` where the answer does.
 */
export function narrationOffsets(entries: Timeline): { answer: number; bySeq: ReadonlyMap<number, number> } {
  const bySeq = new Map<number, number>()
  let answer = 0
  for (const entry of closedEntries(entries)) {
    if (isTimelineNode(entry)) continue
    bySeq.set(entry.seq, answer)
    answer += countCodePoints(entry.text)
  }
  return { answer, bySeq }
}
