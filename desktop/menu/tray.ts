import { app, Menu, nativeImage, systemPreferences, Tray } from 'electron'
import { buildMenu, type TrayMenuDeps } from './tray-menu'
import { seedTrayPosition } from './tray-position'

interface TrayOptions extends Omit<TrayMenuDeps, 'isMac' | 'appName' | 'appVersion' | 'isPackaged'> {
  platform: string
  /** Finds a file that is shipped beside the shell. */
  resolveBuildResourcePath: (fileName: string) => string
}

let tray: Tray | null = null

/** The application's place in the menu bar or the notification area. None on Linux. */
export function createTray({ platform, resolveBuildResourcePath, ...actions }: TrayOptions): Tray | null {
  if (tray || platform === 'linux') return tray
  const isMac = platform === 'darwin'
  if (isMac) seedTrayPosition(systemPreferences)

  const image = nativeImage.createFromPath(
    resolveBuildResourcePath(platform === 'win32' ? 'icon.ico' : 'trayTemplate.png'),
  )
  // macOS colours it to suit the menu bar.
  if (isMac) image.setTemplateImage(true)
  const item = new Tray(image)
  item.setToolTip(app.name)

  const popUp = () => {
    const [appName, appVersion, isPackaged] = [app.name, app.getVersion(), app.isPackaged]
    const template = buildMenu({ ...actions, isMac, appName, appVersion, isPackaged })
    item.popUpContextMenu(Menu.buildFromTemplate(template))
  }
  item.on('click', isMac ? popUp : actions.showMainWindow)
  item.on('right-click', popUp)
  tray = item
  return tray
}

export function destroyTray() {
  tray?.destroy()
  tray = null
}
