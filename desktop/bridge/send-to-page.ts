import type { Events } from './channels'

interface Page {
  isDestroyed(): boolean
  send(channel: string, ...values: unknown[]): void
}

/** The part of a window that its page hears through. */
export interface PageWindow {
  isDestroyed(): boolean
  webContents: Page
}

export function sendToPage<Channel extends keyof Events>(
  page: Page,
  channel: Channel,
  ...value: Events[Channel]
): void {
  if (!page.isDestroyed()) page.send(channel, ...value)
}

/** A window that is missing or closed hears nothing. */
export function sendToWindow<Channel extends keyof Events>(
  window: PageWindow | null | undefined,
  channel: Channel,
  ...value: Events[Channel]
): void {
  if (window && !window.isDestroyed()) sendToPage(window.webContents, channel, ...value)
}
