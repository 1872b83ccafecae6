import type { ChatStreamEvent } from '../stream/events'

/**
 * Tells whether a piece of text has arrived before. Only streams that number each piece can be checked: where one
 * number stands for a whole narration, the same number is no repetition.
 */
export function createRepetitionCheck(): (event: ChatStreamEvent) => boolean {
  const arrived = new Set<number>()
  let previous: number | null = null
  let isEachNumbered = false
  return (event) => {
    if (event.type !== 'token') {
      previous = null
      return false
    }
    const { seq } = event.data
    isEachNumbered ||= previous !== null && seq > previous
    previous = seq
    const isRepeated = isEachNumbered && arrived.has(seq)
    arrived.add(seq)
    return isRepeated
  }
}
