/** Between two steps the page answers, and a recording goes on. Ends when nobody waits for the document any more. */
export async function rest(signal: AbortSignal): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve))
  // The timer below comes after the steps of all documents that are opened at once.
  end = undefined
  signal.throwIfAborted()
}

/** A long document takes a phone two seconds for each step; one that is made to stop the page would take minutes. */
const STEP_LIMIT_MS = 4_000

/** Of the step that runs now, if one does. */
let end: number | undefined

/** Nothing ends a script from outside. So whatever is called again and again in a step asks here whether to go on. */
export function heedTime(): void {
  const now = performance.now()
  if (end === undefined) {
    end = now + STEP_LIMIT_MS
    // Comes once the step has let go of the page.
    setTimeout(() => (end = undefined))
  }
  if (now > end) throw new Error('The document takes too long')
}
