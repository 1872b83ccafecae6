import type { Events } from './channels'

/** Each channel goes with its own value. */
export type Send = <Channel extends keyof Events>(channel: Channel, ...value: Events[Channel]) => void

interface PageWindow {
  isDestroyed(): boolean
  webContents: { send: Send }
}

/** A window that is missing or closed hears nothing. */
export function sendToWindow<Channel extends keyof Events>(
  window: PageWindow | null | undefined,
  channel: Channel,
  ...value: Events[Channel]
): void {
  if (window && !window.isDestroyed()) window.webContents.send(channel, ...value)
}

interface LoadingPage {
  isDestroyed(): boolean
  isCrashed(): boolean
  isLoadingMainFrame(): boolean
  reload(): void
  once(event: 'did-finish-load', listener: () => void): unknown
  send: Send
}

/**
 * For a window that may just have been made, or whose page has crashed: it hears nothing before its page has loaded. A
 * frame within the page, the support chat say, may load at any time, and no event of the page follows that.
 */
export function sendWhenLoaded<Channel extends keyof Events>(
  page: LoadingPage,
  channel: Channel,
  ...value: Events[Channel]
): void {
  const send = () => {
    if (!page.isDestroyed()) page.send(channel, ...value)
  }
  const isCrashed = page.isCrashed()
  if (isCrashed || page.isLoadingMainFrame()) page.once('did-finish-load', send)
  else send()
  if (isCrashed) page.reload()
}
