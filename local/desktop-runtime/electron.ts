// The part of the desktop platform that the shell calls, on Node and the windows of a Chromium browser. The runtime
// itself comes with the release build; here its package gives the types alone.
export { app } from './app.ts'
export { BrowserWindow } from './browser-window.ts'
export { clipboard } from './clipboard.ts'
export {
  desktopCapturer,
  globalShortcut,
  powerMonitor,
  powerSaveBlocker,
  shell,
  systemPreferences,
} from './devices.ts'
export { dialog } from './dialog.ts'
export { nativeImage } from './images.ts'
export { ipcMain } from './ipc-main.ts'
export { Menu, MenuItem } from './menu.ts'
export { nativeTheme } from './native-theme.ts'
export { safeStorage } from './safe-storage.ts'
export { screen } from './screen.ts'
export { session } from './session.ts'
export { Tray } from './tray.ts'
export { autoUpdater } from './update-client.ts'
export { webContents } from './web-contents.ts'

export const net = { fetch }
