import { useSyncExternalStore } from 'react'

const REST_MS = 2_000

const TEXT_FIELD = 'input, textarea, [contenteditable]:not([contenteditable=false])'
const FIELD_OF_LINES = 'textarea, [data-slot=rich-text-editor] *'
export const DIALOG_BOX = '[role=dialog], [role=alertdialog]'

/** The text field that has the focus, or had it until a dialog came. */
let field: HTMLElement | undefined
/** Where somebody writes, until their keys rest. They may press a button meanwhile, which no dialog may cover. */
let written: HTMLElement | undefined
let rest: ReturnType<typeof setTimeout>
const watchers = new Set<() => void>()

document.addEventListener('focusin', ({ target }) => {
  if (!(target instanceof HTMLElement) || target.matches(DIALOG_BOX)) return
  field = target.matches(TEXT_FIELD) ? target : undefined
})
document.addEventListener('focusout', ({ target, relatedTarget }) => {
  // Somebody pressed beside it. When they only go to another window, it keeps the focus.
  if (target === field && !relatedTarget && document.activeElement !== field) field = undefined
})
document.addEventListener('keydown', follow, { capture: true })
// Not before the page has read the new text: drawn anew, it would put back the old one.
document.addEventListener('input', follow)

function follow({ target }: Event) {
  if (target === field) typed()
}

function typed() {
  clearTimeout(rest)
  rest = setTimeout(() => setWritten(undefined), REST_MS)
  setWritten(field)
}

function setWritten(next: typeof written) {
  if (written === next) return
  written = next
  for (const tell of watchers) tell()
}

function watch(tell: () => void) {
  watchers.add(tell)
  return () => void watchers.delete(tell)
}

export const isInTextField = () => document.activeElement?.matches(TEXT_FIELD) === true

/** Whether somebody writes into a field of the page, until their keys rest. */
export const useIsWriting = () => useSyncExternalStore(watch, () => written?.isConnected === true)

/** For a key that reached a dialog instead. `makeRoom` has to close that. */
export function goOnWriting(event: KeyboardEvent, makeRoom: () => void) {
  if (!field?.isConnected || !writesInto(field, event)) return
  typed()
  makeRoom()
  // What the key writes goes where the focus is by now.
  field.focus()
}

/** Enter may be meant for the dialog. Where it begins no line, it would send what is half written. */
const writesInto = (place: HTMLElement, { key, ctrlKey, metaKey }: KeyboardEvent) =>
  !ctrlKey &&
  !metaKey &&
  (key === 'Enter' ? place.matches(FIELD_OF_LINES) : /^(?:.|Backspace|Delete)$/u.test(key))
