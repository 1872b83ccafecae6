/** Runs one save at a time. Whatever is asked for while one runs is done by one more, with what is newest then. */
export function createSaver(save: () => Promise<void>) {
  let running: Promise<void> | null = null
  let isWanted = false

  async function saveWhileWanted() {
    try {
      while (isWanted) {
        isWanted = false
        await save()
      }
    } finally {
      running = null
    }
  }

  return () => {
    isWanted = true
    running ??= saveWhileWanted()
    return running
  }
}
