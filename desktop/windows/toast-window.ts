import { type BrowserWindow, screen } from 'electron'
import { FIXED_OVERLAY_LOOK, floatAboveAll } from './overlay-window'
import { toastPlace } from './overlay-place'
import { createPageWindow } from './page-window'

const getPlace = () => toastPlace(screen.getPrimaryDisplay().workArea)

/** The cards in the top right corner of the screen. */
export function createToastWindow() {
  const window = createPageWindow(
    {
      ...FIXED_OVERLAY_LOOK,
      ...getPlace(),
      title: 'Toast',
      webPreferences: { autoplayPolicy: 'no-user-gesture-required' },
    },
    'toast',
  )
  floatAboveAll(window)
  window.setIgnoreMouseEvents(true, { forward: true })
  return window
}

/** The application in front, often the call, keeps the focus. */
export function showToastWindow(window: BrowserWindow) {
  const { x, y } = getPlace()
  window.setPosition(x, y)
  window.showInactive()
}

export const hideToastWindow = (window: BrowserWindow) => window.hide()
