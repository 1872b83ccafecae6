import type { z } from 'zod'
import type { StateStorage } from 'zustand/middleware'
import { parseJson } from './parse-json'

/** What the browser keeps for this site. It may refuse to: then nothing is stored, and nothing breaks. */
function keptIn(storage: () => Storage) {
  function attempt<Result>(access: (kept: Storage) => Result): Result | undefined {
    try {
      return access(storage())
    } catch {
      return undefined // full or switched off
    }
  }
  const read = (key: string) => attempt((kept) => kept.getItem(key)) ?? null
  return {
    read,
    /** What the key holds, unless an earlier version has written it in a form that this one can't read. */
    readJson: <Kept>(key: string, schema: z.ZodType<Kept>): Kept | undefined =>
      schema.safeParse(parseJson(read(key))).data,
    /** False when the browser refused. */
    write: (key: string, value: string): boolean =>
      attempt((kept) => {
        kept.setItem(key, value)
        return true
      }) ?? false,
    remove: (key: string) => attempt((kept) => kept.removeItem(key)),
    /** Gives what had such a name. */
    take: (names: RegExp) =>
      attempt((kept) => {
        const taken = Object.entries<string>(kept).filter(([key]) => names.test(key))
        for (const [key] of taken) kept.removeItem(key)
        return taken
      }) ?? [],
  }
}

export const {
  read: readLocal,
  readJson: readLocalJson,
  write: writeLocal,
  remove: removeLocal,
} = keptIn(() => localStorage)

/** For this tab alone, until it is closed. */
export const tabStorage = keptIn(() => sessionStorage)

/** For a store that is kept in the browser: its changes count on this page, also where the browser refuses them. */
export const localMemory: StateStorage = { getItem: readLocal, setItem: writeLocal, removeItem: removeLocal }

export function canStoreLocally(): boolean {
  const PROBE = 'halvend.probe'
  const isStored = writeLocal(PROBE, PROBE)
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
