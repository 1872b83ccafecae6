/** A connection can die without a word. After so long without one, the chat itself says whether its answer is finished. */
export const SILENCE_MS = 30_000

/** Asks after each silence. `heard` ends one, `end` all. */
export function createSilenceWatch(ask: () => Promise<unknown>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isOver = false
  function heard() {
    clearTimeout(timer)
    if (!isOver) timer = setTimeout(() => void ask().then(heard), SILENCE_MS)
  }
  function end() {
    isOver = true
    clearTimeout(timer)
  }
  heard()
  return { heard, end }
}
