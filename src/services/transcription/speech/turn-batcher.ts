import type { SpokenText } from '../records'

/** Collects final turns and hands them out when they hold enough words. */
export function createTurnBatcher(wordsPerBatch: number) {
  let turns: SpokenText[] = []
  let words = 0

  function reset() {
    turns = []
    words = 0
  }

  function addFinalTurn(turn: SpokenText) {
    turns.push(turn)
    words += turn.text.match(/\S+/g)?.length ?? 0
    if (words < wordsPerBatch) return null
    const batch = turns
    reset()
    return batch
  }

  return { addFinalTurn, reset }
}
