/** A desktop window can lose and gain the focus while it stays visible, so both count. */
const RETURNS = ['visibilitychange', 'focus']
const TOUCHES = ['pointermove', 'pointerdown', 'keydown', 'wheel']
const RESTED_MS = 15_000

/**
 * Calls back when somebody comes back to the page. Whoever has turned to their phone meanwhile, or to a colleague, took
 * the focus from no window: so the first touch after a rest is a return, too.
 */
export function watchForReturns(page: EventTarget, onReturn: () => void) {
  const watching = new AbortController()
  let seenAt = Date.now()
  function seen({ type }: Event) {
    const isBack = RETURNS.includes(type) || Date.now() - seenAt > RESTED_MS
    seenAt = Date.now()
    if (isBack) onReturn()
  }
  for (const event of [...RETURNS, ...TOUCHES]) {
    page.addEventListener(event, seen, { signal: watching.signal, passive: true })
  }
  return () => watching.abort()
}
