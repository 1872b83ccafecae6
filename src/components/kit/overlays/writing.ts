import { useSyncExternalStore } from 'react'

const REST_MS = 2_000

const TEXT_FIELD = 'input, textarea, [contenteditable]:not([contenteditable=false])'
export const DIALOG_BOX = '[role=dialog], [role=alertdialog]'

/** The text field that has the focus, or had it until a dialog came. */
let field: HTMLElement | undefined
let hasTyped = false
let rest: ReturnType<typeof setTimeout>
const watchers = new Set<() => void>()

document.addEventListener('focusin', ({ target }) => {
  if (!(target instanceof HTMLElement) || target.matches(DIALOG_BOX)) return
  field = target.matches(TEXT_FIELD) ? target : undefined
  if (!field) setTyped(false)
})
for (const type of ['keydown', 'input'])
  document.addEventListener(type, ({ target }) => target === field && typed(), { capture: true })

function typed() {
  clearTimeout(rest)
  rest = setTimeout(() => setTyped(false), REST_MS)
  setTyped(true)
}

function setTyped(next: boolean) {
  if (hasTyped === next) return
  hasTyped = next
  for (const tell of watchers) tell()
}

function watch(tell: () => void) {
  watchers.add(tell)
  return () => void watchers.delete(tell)
}

/** Whether somebody writes into a field of the page, until their keys rest. */
export const useIsWriting = () => useSyncExternalStore(watch, () => hasTyped && field?.isConnected === true)

/** For a key that reached a dialog instead. `makeRoom` has to close that. */
export function goOnWriting(makeRoom: () => void) {
  if (!field?.isConnected) return
  typed()
  makeRoom()
  // What the key writes goes where the focus is by now.
  field.focus()
}
