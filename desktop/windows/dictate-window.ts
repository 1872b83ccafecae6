import { type BrowserWindow, screen } from 'electron'
import { FIXED_OVERLAY_LOOK, floatAboveAll } from './overlay-window'
import { dictatePlace } from './overlay-place'
import { createPageWindow } from './page-window'

const getPlace = () => dictatePlace(screen.getPrimaryDisplay().workArea)

/** Never seen: its page hears and transcribes a dictation. The field that gets the text keeps the focus. */
export function createDictateWindow() {
  const window = createPageWindow(
    {
      ...FIXED_OVERLAY_LOOK,
      ...getPlace(),
      title: 'Dictate',
      opacity: 0,
      focusable: false,
      webPreferences: { autoplayPolicy: 'no-user-gesture-required' },
    },
    'dictate',
  )
  floatAboveAll(window)
  window.setIgnoreMouseEvents(true)
  return window
}

export function showDictateWindow(window: BrowserWindow) {
  const { x, y } = getPlace()
  window.setPosition(x, y)
  window.showInactive()
}

export const hideDictateWindow = (window: BrowserWindow) => window.hide()
