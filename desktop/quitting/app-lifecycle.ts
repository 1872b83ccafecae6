import { app } from 'electron'
import { findStarter } from '../start-up/install-folder'

/** Once set, no closing window and no quit request is held back. */
let isQuitting = false

export const isAppQuitting = () => isQuitting

export function markAppQuitting() {
  isQuitting = true
}

/** Without a further question. */
export function quitApp() {
  markAppQuitting()
  app.quit()
}

export function relaunchApp() {
  app.relaunch({ execPath: findStarter() })
  quitApp()
}
