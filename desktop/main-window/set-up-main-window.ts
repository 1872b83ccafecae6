import { app, type BrowserWindow } from 'electron'
import type { DeepLinks } from '../links/deep-links'
import { isAppQuitting } from '../quitting/app-lifecycle'
import { setAudioUploadPending, setTypedTextPending } from '../session/session-state'
import { quitting, systemAudio, updater } from '../start-up/services'

/** What each main window gets, also one that is made later. */
export function setUpMainWindow(window: BrowserWindow, deepLinks: DeepLinks) {
  const page = window.webContents
  updater.registerRenderer(page)

  page.on('did-start-navigation', ({ isMainFrame, isSameDocument }) => {
    if (isMainFrame && !isSameDocument) forgetPage()
  })
  page.on('render-process-gone', forgetPage)
  page.on('did-finish-load', deepLinks.flushPending)
  // A page with an unfinished recording asks to stay. Whoever quits has been asked already.
  page.on('will-prevent-unload', (event) => {
    if (isAppQuitting()) event.preventDefault()
  })

  window.on('close', (event) => quitting.onMainWindowClose(event, window))
  window.on('closed', () => {
    updater.unregisterRenderer(page)
    quitting.onMainWindowClosed()
  })
  // Showing it takes the focus from the window for a moment, so only when it is gone.
  window.on('show', () => {
    if (app.dock?.isVisible() === false) void app.dock.show()
  })
}

/** Sound and words that were still to be sent went with their page, and nobody listens to the computer any more. */
function forgetPage() {
  setAudioUploadPending(false)
  setTypedTextPending(false)
  void systemAudio.stopSystemAudioCapture()
}
