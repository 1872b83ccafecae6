import type { MenuItemConstructorOptions } from 'electron'
import { expect, test } from 'vitest'
import { buildTemplate } from './app-menu-template'
import { buildMenu } from './tray-menu'
import { buildUpdateItems } from './update-item'

const updater = {
  getSupported: () => true,
  getState: () => 'update-not-available' as const,
  checkForUpdates: () => true,
  quitAndInstall: () => {},
}
const appMenu = {
  updater,
  isMac: true,
  appName: 'Halvend',
  hasDevTools: false,
  isMainWindowFocused: () => false,
  showMainWindow: () => {},
  closeMainWindow: () => {},
  openSupport: () => {},
}
const trayMenu = {
  ...appMenu,
  appVersion: '2.3.1',
  isPackaged: true,
  openSettings: () => {},
  hideToMenuBar: () => {},
  requestQuit: () => {},
  requestQuitCompletely: () => {},
  showDebugToast: () => {},
}

/** Names alone; those in brackets cannot be chosen. */
const names = (items: MenuItemConstructorOptions['submenu']): string =>
  (Array.isArray(items) ? items : [])
    .map(({ label, role, type, enabled = true }) => {
      const name = label ?? role ?? (type === 'separator' ? '—' : '?')
      return enabled ? name : `(${name})`
    })
    .join(', ')

const bar = (deps: typeof appMenu) =>
  buildTemplate(deps).map(({ label, role, submenu }) => `${label ?? role}: ${names(submenu)}`)

test('the menu bar of a Mac', () => {
  expect(bar(appMenu)).toEqual([
    'Halvend: about, Check for Updates, —, services, —, hide, hideOthers, unhide, —, Show Main Window, (Close Window), —, quit',
    'fileMenu: ',
    'editMenu: ',
    'View: Reload, —, resetZoom, zoomIn, zoomOut, —, togglefullscreen',
    'Window: minimize, zoom, —, Halvend, —, front',
    'help: Support',
  ])
})

test('the menu bar elsewhere', () => {
  expect(bar({ ...appMenu, isMac: false, hasDevTools: true })).toEqual([
    'fileMenu: ',
    'editMenu: ',
    'View: Reload, —, resetZoom, zoomIn, zoomOut, —, toggleDevTools, togglefullscreen',
    'Window: minimize, zoom, close',
    'help: Support, —, about, Check for Updates',
  ])
})

test('the tray quits in the way of its system', () => {
  expect(names(buildMenu(trayMenu))).toBe(
    'Open Halvend, Settings, —, (Halvend v2.3.1), Check for Updates, —, Quit, Quit Completely',
  )
  expect(names(buildMenu({ ...trayMenu, isMac: false }))).toBe(
    'Open Halvend, Settings, —, (Halvend v2.3.1), Check for Updates, —, Quit Halvend',
  )
})

test.each([
  ['checking-for-update', '(Checking for Updates)'],
  ['update-available', '(Updating...)'],
  ['update-downloaded', 'Restart to Update'],
  ['error', 'Check for Updates'],
] as const)('while the updater is at %s, its item reads %s', (state, item) => {
  expect(names(buildUpdateItems({ ...updater, getState: () => state }))).toBe(item)
})
