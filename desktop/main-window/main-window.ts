import { app, type BrowserWindow } from 'electron'
import { sendWhenLoaded } from '../bridge/send-to-page'
import { createWindowWithObserver } from './create-window'

let mainWindow: BrowserWindow | null = null
let setUp: (window: BrowserWindow) => void = () => {}

/** None before the ready sequence, and after it was closed where closing ends it. */
export const getMainWindow = () => (mainWindow?.isDestroyed() ? null : mainWindow)

/** What each main window gets, also one that is made later. */
export function onMainWindowCreated(listener: typeof setUp) {
  setUp = listener
}

export function createMainWindow(splashWindow?: BrowserWindow) {
  const window = createWindowWithObserver(splashWindow)
  mainWindow = window
  setUp(window)
  return window
}

/** Makes a new one when there is none. */
export function showMainWindow() {
  if (!app.isReady()) return
  if (getMainWindow()) focusMainWindow()
  else createMainWindow()
}

export function focusMainWindow() {
  const window = getMainWindow()
  if (!window) return
  if (window.isMinimized()) window.restore()
  window.show()
  window.focus()
}

export function openSettings() {
  showMainWindow()
  const page = getMainWindow()?.webContents
  if (page) sendWhenLoaded(page, 'tray:open-settings', undefined)
}
