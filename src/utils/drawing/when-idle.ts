/** Acts once the page has nothing else to do, or after the wait: some pages are never idle. What it returns calls it off. */
export function whenIdle(act: () => void, longestWaitMs: number): () => void {
  if (!('requestIdleCallback' in globalThis)) {
    const timer = setTimeout(act)
    return () => clearTimeout(timer)
  }
  const request = requestIdleCallback(act, { timeout: longestWaitMs })
  return () => cancelIdleCallback(request)
}
