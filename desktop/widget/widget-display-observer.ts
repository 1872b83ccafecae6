import type { BrowserWindow, Screen } from 'electron'

/** One change of the displays comes as several events. */
const SETTLE_DELAY_MS = 400

const DISPLAY_EVENTS = ['display-added', 'display-removed', 'display-metrics-changed'] as const

type Widget = Pick<BrowserWindow, 'isDestroyed' | 'getBounds' | 'setBounds'> & {
  once(event: 'closed', listener: () => void): unknown
}
interface Displays extends Pick<Screen, 'getDisplayMatching'> {
  on(event: (typeof DISPLAY_EVENTS)[number], listener: () => void): unknown
  off(event: (typeof DISPLAY_EVENTS)[number], listener: () => void): unknown
}

/** Keeps the widget's window as large as the display that it is on. */
export function bindWidgetDisplayObserver(widget: Widget, displays: Displays) {
  let settling: NodeJS.Timeout | undefined

  function refit() {
    if (!widget.isDestroyed()) widget.setBounds(displays.getDisplayMatching(widget.getBounds()).workArea)
  }
  function settle() {
    clearTimeout(settling)
    settling = setTimeout(refit, SETTLE_DELAY_MS)
  }

  for (const event of DISPLAY_EVENTS) displays.on(event, settle)
  widget.once('closed', () => {
    clearTimeout(settling)
    for (const event of DISPLAY_EVENTS) displays.off(event, settle)
  })
}
