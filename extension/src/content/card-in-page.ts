import type { CallCardState } from '../shared/messages'
import { drawCard } from './draw-card'

interface ShownCard {
  host: HTMLElement
  /** What it was drawn from. */
  key: string
}

/** Keeps at most one card in the page, as the worker's last state has it. */
export function createCardInPage(onDismiss: () => void) {
  let shown: ShownCard | null = null

  function remove() {
    document.removeEventListener('fullscreenchange', raise)
    shown?.host.remove()
    shown = null
  }

  /** Above all that the page shows, also an element that fills the screen: there, the newest is on top. */
  function raise() {
    if (!shown?.host.isConnected) return
    if (shown.host.matches(':popover-open')) shown.host.hidePopover()
    shown.host.showPopover()
  }

  return function apply(state: CallCardState | null) {
    if (!state?.show) {
      remove()
      return
    }
    const key = `${state.pinned}|${state.shortcut ?? ''}`
    // A page that draws itself anew may have thrown the card out.
    if (shown?.key === key && shown.host.isConnected) return
    remove()
    const host = drawCard(state, () => {
      remove()
      onDismiss()
    })
    host.popover = 'manual'
    document.documentElement.append(host)
    shown = { host, key }
    raise()
    document.addEventListener('fullscreenchange', raise)
  }
}
