/** The browser may refuse storage: then nothing is stored, and nothing breaks. */

export function readLocal(key: string): string | null {
  try {
    return localStorage.getItem(key)
  } catch {
    return null
  }
}

export function writeLocal(key: string, value: string) {
  try {
    localStorage.setItem(key, value)
  } catch {
    // full or switched off
  }
}

export function removeLocal(key: string) {
  try {
    localStorage.removeItem(key)
  } catch {
    // switched off
  }
}

export function canStoreLocally(): boolean {
  const PROBE = 'halvend.probe'
  writeLocal(PROBE, PROBE)
  const isStored = readLocal(PROBE) === PROBE
  removeLocal(PROBE)
  return isStored
}

/** Calls back when another window has changed what the key holds. */
export function onStoredElsewhere(key: string, changed: () => void) {
  globalThis.window?.addEventListener('storage', (event) => {
    if (event.key === key) changed()
  })
  // Nothing reaches a page that the browser keeps for its Back button.
  globalThis.window?.addEventListener('pageshow', ({ persisted }) => {
    if (persisted) changed()
  })
}

/** What the key holds, or null when it holds no JSON. */
export function readLocalJson(key: string): unknown {
  try {
    return JSON.parse(readLocal(key) ?? 'null')
  } catch {
    return null
  }
}
