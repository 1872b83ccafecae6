import { beforeSignOut, onSignedOut, onSuccession } from '@/services/auth'
import type { Autosave } from './autosave'

// What was typed must not go with its tab, its session or the network.

/** Those with something that is not saved yet, also when their screen is gone. */
export const openAutosaves = new Set<Autosave>()

export const saveAllTyped = () => Promise.all([...openAutosaves].map((autosave) => autosave.flush()))

globalThis.document?.addEventListener('visibilitychange', () => {
  if (document.hidden) void saveAllTyped()
})
globalThis.window?.addEventListener('online', () => void saveAllTyped())
// Where the last request of a closing page would not arrive either, the browser asks first.
globalThis.window?.addEventListener('beforeunload', (event) => {
  const wouldLoseWords = [...openAutosaves].some(
    (autosave) => autosave.isStuck() || (autosave.hasUnsaved() && !navigator.onLine),
  )
  if (wouldLoseWords) event.preventDefault()
})
globalThis.window?.addEventListener('pagehide', () => {
  for (const autosave of openAutosaves) autosave.saveOnLeave?.()
})

beforeSignOut(saveAllTyped, () => [...openAutosaves].some((autosave) => autosave.hasUnsaved()))
// What is missing then waits for its user, and is nobody else's.
onSignedOut(() => void saveAllTyped())
onSuccession(() => {
  for (const autosave of openAutosaves) autosave.drop()
})
