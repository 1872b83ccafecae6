/** A long document takes a phone two seconds for each step; one that is made to stop the page would take minutes. */
const STEP_LIMIT_MS = 4_000

/** Of the step that runs now. */
let end = 0

/** Between two steps the page answers, and a recording goes on. Ends when nobody waits for the document any more. */
export async function rest(signal: AbortSignal): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve))
  signal.throwIfAborted()
  end = performance.now() + STEP_LIMIT_MS
}

/** Nothing ends a script from outside. So whatever is called again and again in a step asks here whether to go on. */
export function heedTime(): void {
  if (performance.now() > end) throw new Error('The document takes too long')
}

let last: Promise<unknown> = Promise.resolve()

/** One document after the other: of many cards the first is shown soon, and none takes another one's time. */
export function inTurn<Result>(signal: AbortSignal, read: () => Promise<Result>): Promise<Result> {
  const result = last.then(() => rest(signal)).then(read)
  last = result.catch(() => undefined)
  return result
}
