import type { MenuItemConstructorOptions } from 'electron'
import { buildUpdateItems, type MenuUpdater } from './update-item'

export interface TrayMenuDeps {
  updater: MenuUpdater
  isMac: boolean
  appName: string
  appVersion: string
  isPackaged: boolean
  showMainWindow: () => void
  openSettings: () => void
  /** Only on macOS: the application goes on without a window. */
  hideToMenuBar: () => void
  requestQuit: () => void
  requestQuitCompletely: () => void
  showDebugToast: (title: string, body: string) => void
}

export const buildMenu = (deps: TrayMenuDeps): MenuItemConstructorOptions[] => [
  { label: `Open ${deps.appName}`, click: deps.showMainWindow },
  ...testItems(deps),
  { label: 'Settings', click: deps.openSettings },
  { type: 'separator' },
  { label: `${deps.appName} v${deps.appVersion}`, enabled: false },
  ...buildUpdateItems(deps.updater),
  { type: 'separator' },
  ...quitMenuItems(deps),
]

function testItems({
  isMac,
  isPackaged,
  appName,
  showDebugToast,
}: TrayMenuDeps): MenuItemConstructorOptions[] {
  if (!isMac || isPackaged) return []
  const label = 'Test notification'
  return [{ label, click: () => showDebugToast(label, `Click to open ${appName}.`) }]
}

const quitMenuItems = (deps: TrayMenuDeps): MenuItemConstructorOptions[] =>
  deps.isMac
    ? [
        { label: 'Quit', click: deps.hideToMenuBar },
        { label: 'Quit Completely', click: deps.requestQuitCompletely },
      ]
    : [{ label: `Quit ${deps.appName}`, click: deps.requestQuit }]
