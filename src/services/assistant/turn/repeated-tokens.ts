import type { ChatStreamEvent } from '../stream/events'

/**
 * Leaves out pieces of text that have arrived before. Their numbers tell which: each piece has one of its own, or all of
 * a narration share one, and the same number is no repetition. Two equal pieces at the very start may be either. The
 * second waits for the piece that tells.
 */
export function createRepetitionFilter(): (event: ChatStreamEvent) => ChatStreamEvent[] {
  const arrived = new Map<number, string>()
  let previous: { seq: number; token: string } | null = null
  let isEachNumbered: boolean | undefined
  let doubtful: ChatStreamEvent[] = []

  return (event) => {
    if (event.type !== 'token') {
      previous = null
      doubtful = []
      return [event]
    }
    const { seq, token } = event.data
    if (previous && seq > previous.seq) isEachNumbered ??= true
    if (previous && seq === previous.seq && token !== previous.token) isEachNumbered ??= false
    previous = event.data

    const earlier = arrived.get(seq)
    arrived.set(seq, token)
    const isSecond = earlier !== undefined && seq !== 0
    if (isEachNumbered === undefined) {
      if (!isSecond || earlier !== token) return [event]
      doubtful.push(event)
      return []
    }
    const waiting = isEachNumbered ? [] : doubtful
    doubtful = []
    return isEachNumbered && isSecond ? [] : [...waiting, event]
  }
}
