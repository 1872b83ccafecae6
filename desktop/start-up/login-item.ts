import type { App } from 'electron'
import { findStarter } from './install-folder'

/**
 * Whether the system starts the application at each login. Windows lets people switch the entry off in its own list,
 * where it stays off: writing it anew would switch it on again. A Mac keeps to such a choice by itself.
 */
export function setLoginItem(
  app: Pick<App, 'getLoginItemSettings' | 'setLoginItemSettings'>,
  openAtLogin: boolean,
  running: Pick<NodeJS.Process, 'platform' | 'execPath'> = process,
) {
  const path = findStarter(running)
  const isSwitchedOff =
    running.platform === 'win32' &&
    app.getLoginItemSettings({ path }).launchItems.some(({ enabled }) => !enabled)
  app.setLoginItemSettings({ openAtLogin, path, enabled: !isSwitchedOff })
}
