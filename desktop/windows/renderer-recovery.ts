import type { BrowserWindow } from 'electron'

/** A page that crashes at once again has to wait for the next try. */
const RELOAD_COOL_DOWN_MS = 10_000

type Window = Pick<BrowserWindow, 'isDestroyed'> & {
  webContents: Pick<BrowserWindow['webContents'], 'isCrashed' | 'reload'> & {
    on(event: 'render-process-gone', listener: (event: unknown, details: { reason: string }) => void): unknown
  }
}

/** Whoever uses the window meanwhile may load its page sooner. */
export function reloadWhenRendererGone(window: Window) {
  let lastReloadAt = -Infinity

  function reload() {
    if (window.isDestroyed() || !window.webContents.isCrashed()) return
    lastReloadAt = Date.now()
    window.webContents.reload()
  }

  window.webContents.on('render-process-gone', (_event, { reason }) => {
    const waitMs = Math.max(0, lastReloadAt + RELOAD_COOL_DOWN_MS - Date.now())
    if (reason !== 'clean-exit') setTimeout(reload, waitMs)
  })
}
