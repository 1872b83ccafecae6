import type { BrowserWindow } from 'electron'

/** A page that crashes at once again is left alone. */
const RELOAD_COOL_DOWN_MS = 10_000

type Window = Pick<BrowserWindow, 'isDestroyed'> & {
  webContents: Pick<BrowserWindow['webContents'], 'reload'> & {
    on(event: 'render-process-gone', listener: (event: unknown, details: { reason: string }) => void): unknown
  }
}

export function reloadWhenRendererGone(window: Window, now = Date.now) {
  let lastReloadAt = -Infinity
  window.webContents.on('render-process-gone', (_event, { reason }) => {
    if (reason === 'clean-exit' || window.isDestroyed() || now() - lastReloadAt < RELOAD_COOL_DOWN_MS) return
    lastReloadAt = now()
    window.webContents.reload()
  })
}
