// What a tab does can be told to the others by a lock: it ends with the tab, however that ends.

/** Gives the function that lets go. */
export function holdTabLock(name: string): () => void {
  const holding = new AbortController()
  const left = new Promise((resolve) => holding.signal.addEventListener('abort', resolve))
  void navigator.locks.request(name, { mode: 'shared' }, () => left)
  return () => holding.abort()
}

export async function heldTabLocks(): Promise<string[]> {
  const { held = [] } = await navigator.locks.query()
  return held.map(({ name = '' }) => name)
}
