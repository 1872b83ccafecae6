import { app, type BrowserWindow, Menu, shell } from 'electron'
import type { Updater } from '../updates/updater'
import { type AppMenuDeps, buildTemplate } from './app-menu-template'

interface AppMenuOptions extends Pick<AppMenuDeps, 'isMac' | 'hasDevTools' | 'showMainWindow'> {
  updater: AppMenuDeps['updater'] & Pick<Updater, 'subscribe'>
  getMainWindow: () => BrowserWindow | null
  supportUrl: string
  windowStateObserver: { subscribe(listener: () => void): unknown }
}

/** The menu of the application. A menu can't change its items, so a new one follows each change that they show. */
export function createAppMenu({ getMainWindow, supportUrl, windowStateObserver, ...deps }: AppMenuOptions) {
  const build = () =>
    Menu.buildFromTemplate(
      buildTemplate({
        ...deps,
        appName: app.name,
        isMainWindowFocused: () => getMainWindow()?.isFocused() ?? false,
        closeMainWindow: () => getMainWindow()?.close(),
        openSupport: () => void shell.openExternal(supportUrl).catch(() => {}),
      }),
    )
  const replace = () => Menu.setApplicationMenu(build())
  windowStateObserver.subscribe(replace)
  deps.updater.subscribe(replace)
  return build()
}
