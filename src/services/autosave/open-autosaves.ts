import { desktopBridge } from '@/config/environment/desktop-bridge'
import { beforeSignOut, onSignedOut, onSuccession } from '@/services/auth'
import type { Autosave } from './autosave'

// What was typed must not go with its tab, its session or the network.

/** Those with something that is not saved yet, also when their screen is gone. */
export const openAutosaves = new Set<Autosave>()

const isAnyStuck = () => [...openAutosaves].some((autosave) => autosave.isStuck())
let isShellWarned = false

/** The desktop application asks before it quits. To be called when a save has ended. */
export function tellShellOfStuckText() {
  if (isShellWarned === isAnyStuck()) return
  isShellWarned = !isShellWarned
  desktopBridge()?.setTypedTextPending(isShellWarned)
}

export const saveAllTyped = () => Promise.all([...openAutosaves].map((autosave) => autosave.flush()))

globalThis.document?.addEventListener('visibilitychange', () => {
  if (document.hidden) void saveAllTyped()
})
globalThis.window?.addEventListener('online', () => void saveAllTyped())
// Where the last request of a closing page would not arrive either, the browser asks first.
globalThis.window?.addEventListener('beforeunload', (event) => {
  const isAnyUnsaved = [...openAutosaves].some((autosave) => autosave.hasUnsaved())
  if (isAnyStuck() || (isAnyUnsaved && !navigator.onLine)) event.preventDefault()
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
