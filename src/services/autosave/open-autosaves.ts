import { onSignedOut, onSuccession } from '@/services/auth'
import { registerUnfinishedWork } from '@/services/unfinished-work'
import type { Autosave } from './autosave'

// What was typed must not go with its tab, its session or the network.

/** The autosaves with something that is not saved yet, also when their screen is gone. */
export const openAutosaves = new Set<Autosave>()

const listeners = new Set<() => void>()

/** Nothing is missing any more, or nobody wants it. */
export function closeAutosave(autosave: Autosave) {
  openAutosaves.delete(autosave)
  for (const closed of listeners) closed()
}

/**
 * For texts whose screen was left before they were surely saved, by name. Each holds all that its screen knew, as a
 * session's transcript, so it goes with its last save.
 */
export function keepLeftTexts<Name, Text extends Pick<Autosave, 'isOpen'>>() {
  const left = new Map<Name, Text>()
  listeners.add(() => {
    for (const [name, text] of left) if (!text.isOpen()) left.delete(name)
  })
  onSuccession(() => left.clear())
  return left
}

const isAny = (is: (autosave: Autosave) => boolean) => [...openAutosaves].some(is)

export const saveAllTyped = () => Promise.all([...openAutosaves].map((autosave) => autosave.flush()))

registerUnfinishedWork({
  kind: 'text',
  isUnfinished: () => isAny((autosave) => autosave.hasUnsaved() || autosave.isStuck()),
  finish: saveAllTyped,
  // A closing page sends it once more, which helps nothing where the last save failed.
  isLostBy: (wayOut) =>
    wayOut === 'closing' &&
    (!navigator.onLine || isAny((autosave) => autosave.isStuck() || autosave.isUnread())),
})

globalThis.document?.addEventListener('visibilitychange', () => {
  if (document.hidden) void saveAllTyped()
})
globalThis.window?.addEventListener('online', () => void saveAllTyped())
globalThis.window?.addEventListener('pagehide', () => {
  for (const autosave of openAutosaves) autosave.saveOnLeave?.()
})

// What is missing then waits for its user, and is nobody else's.
onSignedOut(() => void saveAllTyped())
onSuccession(() => {
  for (const autosave of openAutosaves) autosave.drop()
})
