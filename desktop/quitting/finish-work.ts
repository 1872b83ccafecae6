/** Nobody waits for longer after a quit. What is not saved by then they have been asked about. */
const LONGEST_WAIT_MS = 5_000

let resolveFinished = () => {}

/** The main window's page saves what it can before it goes. */
export const finishWork = (askPage: (withinMs: number) => void) =>
  new Promise<void>((resolve) => {
    resolveFinished = resolve
    setTimeout(resolve, LONGEST_WAIT_MS)
    askPage(LONGEST_WAIT_MS)
  })

export const workFinished = () => resolveFinished()
