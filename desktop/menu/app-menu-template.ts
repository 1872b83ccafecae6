import type { MenuItemConstructorOptions } from 'electron'
import { buildUpdateItems, type MenuUpdater } from './update-item'

export interface AppMenuDeps {
  updater: MenuUpdater
  isMac: boolean
  appName: string
  hasDevTools: boolean
  isMainWindowFocused: () => boolean
  showMainWindow: () => void
  closeMainWindow: () => void
  openSupport: () => void
}

const SEPARATOR: MenuItemConstructorOptions = { type: 'separator' }

export function buildTemplate(deps: AppMenuDeps): MenuItemConstructorOptions[] {
  const updateItems = buildUpdateItems(deps.updater)
  return [
    ...(deps.isMac ? [buildAppMenu(deps, updateItems)] : []),
    { role: 'fileMenu' },
    { role: 'editMenu' },
    viewMenu(deps),
    windowMenu(deps),
    helpMenu(deps, updateItems),
  ]
}

const buildAppMenu = (
  { appName, isMainWindowFocused, showMainWindow, closeMainWindow }: AppMenuDeps,
  updateItems: MenuItemConstructorOptions[],
): MenuItemConstructorOptions => ({
  label: appName,
  submenu: [
    { role: 'about' },
    ...updateItems,
    SEPARATOR,
    { role: 'services' },
    SEPARATOR,
    { role: 'hide' },
    { role: 'hideOthers' },
    { role: 'unhide' },
    SEPARATOR,
    { label: 'Show Main Window', accelerator: 'CommandOrControl+Shift+M', click: showMainWindow },
    {
      label: 'Close Window',
      accelerator: 'CommandOrControl+W',
      enabled: isMainWindowFocused(),
      click: closeMainWindow,
    },
    SEPARATOR,
    { role: 'quit' },
  ],
})

const viewMenu = ({ hasDevTools }: AppMenuDeps): MenuItemConstructorOptions => ({
  label: 'View',
  submenu: [
    { label: 'Reload', role: 'forceReload' },
    SEPARATOR,
    { role: 'resetZoom' },
    { role: 'zoomIn' },
    { role: 'zoomOut' },
    SEPARATOR,
    ...(hasDevTools ? [{ role: 'toggleDevTools' } as const] : []),
    { role: 'togglefullscreen' },
  ],
})

const windowMenu = ({ isMac, appName, showMainWindow }: AppMenuDeps): MenuItemConstructorOptions => ({
  label: 'Window',
  submenu: [
    { role: 'minimize' },
    { role: 'zoom' },
    ...(isMac
      ? [
          SEPARATOR,
          { label: appName, accelerator: 'CommandOrControl+O', click: showMainWindow },
          SEPARATOR,
          { role: 'front' } as const,
        ]
      : [{ role: 'close' } as const]),
  ],
})

const helpMenu = (
  { isMac, openSupport }: AppMenuDeps,
  updateItems: MenuItemConstructorOptions[],
): MenuItemConstructorOptions => ({
  role: 'help',
  submenu: [
    { label: 'Support', click: openSupport },
    ...(isMac ? [] : [SEPARATOR, { role: 'about' } as const, ...updateItems]),
  ],
})
