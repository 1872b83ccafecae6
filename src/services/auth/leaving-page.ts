/**
 * A page that is left or reloaded still runs until the next one arrives. Nothing tells it that its user has chosen to
 * stay, only that it is still there later.
 */
const LONGEST_LEAVE_MS = 10_000

let staying = Promise.resolve()

globalThis.window?.addEventListener('beforeunload', () => {
  staying = new Promise((resolve) => {
    // Nothing runs while the browser asks, so the time counts from the answer.
    setTimeout(() => setTimeout(resolve, LONGEST_LEAVE_MS))
  })
})

/** Done at once unless the page is being left. Never done when it goes. */
export async function whenStaying() {
  let known: Promise<void>
  do {
    known = staying
    await known
  } while (known !== staying)
}
