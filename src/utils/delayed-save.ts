/** Saves a text that is being typed: the latest one, once the typing rests. */
export function createDelayedSave(save: (text: string) => Promise<void>, restMs: number) {
  let waiting: { text: string; timer: ReturnType<typeof setTimeout> } | null = null
  let running = Promise.resolve()

  /** One after the other: on a slow line an older text could otherwise arrive last, and stay. */
  function saveInTurn(text: string) {
    const saveNow = () => save(text)
    running = running.then(saveNow, saveNow)
  }

  /** Done when everything typed so far was saved or refused. */
  function flush() {
    if (waiting) {
      const { text, timer } = waiting
      clearTimeout(timer)
      waiting = null
      saveInTurn(text)
    }
    return running
  }

  return {
    flush,
    schedule(text: string) {
      if (waiting) clearTimeout(waiting.timer)
      waiting = { text, timer: setTimeout(() => void flush(), restMs) }
    },
    isWaiting: () => waiting !== null,
  }
}
