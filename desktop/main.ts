import './start-up/before-modules'
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { app } from 'electron'
import { browserSignIn } from './account/auth-state'
import { confirmSignIn } from './account/confirm-sign-in'
import { getDeepLinkScheme, registerDeepLinkProtocol } from './links/deep-link-scheme'
import { createDeepLinks } from './links/deep-links'
import { focusMainWindow, getMainWindow, showMainWindow } from './main-window/main-window'
import { quitApp } from './quitting/app-lifecycle'
import { getAppChannel } from './start-up/app-channel'
import { quitting } from './start-up/services'
import { startUp } from './start-up/start-up'

// What happens before the platform is ready. The rest follows in `startUp`.

const scheme = getDeepLinkScheme()
const deepLinks = createDeepLinks({
  scheme,
  wasSignInBegun: browserSignIn.wasBegunHere,
  confirmSignIn,
  getMainWindow,
  focusMainWindow,
})

process.on('SIGTERM', quitApp)
if (!app.isPackaged) {
  process.on('SIGINT', quitApp)
  process.on('SIGHUP', quitApp)
  takeOwnName()
}

registerDeepLinkProtocol(scheme)
// macOS may bring the link that started the application before it is ready.
app.on('open-url', (event, link) => {
  event.preventDefault()
  deepLinks.handleDeepLink(link)
})

// One instance at a time: a second launch hands over to the first.
if (!app.requestSingleInstanceLock()) process.exit(0)
app.on('second-instance', (_event, launchArguments) => {
  focusMainWindow()
  deepLinks.handleDeepLink(launchArguments)
})

void app.whenReady().then(() => startUp(deepLinks))
app.on('activate', showMainWindow)
app.on('window-all-closed', quitting.onAllWindowsClosed)
app.on('before-quit', quitting.onBeforeQuit)

/** An installed application has its name from its build, and its folder from its name. */
function takeOwnName() {
  app.setName('Halvend (Dev)')
  const folder = join(app.getPath('appData'), `vendral-${getAppChannel()}`)
  mkdirSync(folder, { recursive: true })
  app.setPath('userData', folder)
}
