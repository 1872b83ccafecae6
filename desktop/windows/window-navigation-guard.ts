import { type BrowserWindow, shell } from 'electron'
import { isOwnPage, isWebAddress } from './page-address'

/** What a page wants to open in a new window opens in the person's browser. */
export function guardWindowNavigation(window: BrowserWindow) {
  window.webContents.setWindowOpenHandler(({ url }) => {
    openInBrowser(url)
    return { action: 'deny' }
  })
}

/** Keeps the page of an overlay where it is: there is no way back from another one. */
export function lockWindowNavigation(window: BrowserWindow, ownPage: string) {
  window.webContents.on('will-navigate', (event) => {
    if (isOwnPage(event.url, ownPage)) return
    event.preventDefault()
    openInBrowser(event.url)
  })
}

function openInBrowser(address: string) {
  if (isWebAddress(address)) shell.openExternal(address).catch(() => {}) // no browser took it
}
