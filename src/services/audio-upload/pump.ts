/**
 * Runs one pass at a time. A request during a pass shares it and makes it run once more. `drop` lets go of the
 * running pass, which then ends at its next look at `isCurrent`.
 */
export function createPump(pass: (isCurrent: () => boolean) => Promise<void>) {
  let running: Promise<void> | null = null
  let isAskedAgain = false
  let generation = 0

  async function run(own: number) {
    const isCurrent = () => own === generation
    do {
      isAskedAgain = false
      await pass(isCurrent)
    } while (isAskedAgain && isCurrent())
    if (isCurrent()) running = null
  }

  const pump = () => {
    if (running) isAskedAgain = true
    else running = Promise.resolve(generation).then(run)
    return running
  }
  const drop = () => {
    generation += 1
    running = null
  }
  return { pump, drop }
}
