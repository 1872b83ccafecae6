import type { ChatStreamEvent } from '../stream/events'

/**
 * Tells whether a piece of text has arrived before. Its number says so where each piece has one of its own; where
 * pieces share the number of their narration, the same number is no repetition.
 */
export function createRepetitionCheck(): (event: ChatStreamEvent) => boolean {
  const arrived = new Map<number, string>()
  let previous: { seq: number; token: string } | null = null
  let isEachNumbered: boolean | undefined
  return (event) => {
    if (event.type !== 'token') {
      previous = null
      return false
    }
    const { seq, token } = event.data
    if (previous && seq > previous.seq) isEachNumbered ??= true
    if (previous && seq === previous.seq && token !== previous.token) isEachNumbered ??= false
    previous = event.data

    const earlier = arrived.get(seq)
    arrived.set(seq, token)
    if (earlier === undefined || seq === 0) return false
    return isEachNumbered ?? earlier === token
  }
}
