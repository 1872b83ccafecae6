import { flushSync } from 'react-dom'

/** For a control that a change takes away: the focus goes on to what has come in its place. */
export function focusAfter(change: () => void, selector: string) {
  flushSync(change)
  document.querySelector<HTMLElement>(selector)?.focus({ preventScroll: true })
}
