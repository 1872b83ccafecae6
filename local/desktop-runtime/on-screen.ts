import type { Rectangle } from 'electron'
import type { Page } from 'playwright-core'

type Look = {
  bounds: Rectangle
  isVisible: boolean
  isMinimized: boolean
  opacity: number
}

/**
 * Lets the browser's own window follow what the application says of it: one that is hidden is minimised. Whether it is
 * shown.
 */
export async function showOnScreen(page: Page, look: Look): Promise<boolean> {
  const { x, y, width, height } = look.bounds
  const isShown = look.isVisible && !look.isMinimized && look.opacity > 0
  const client = await page.context().newCDPSession(page)
  const { windowId } = await client.send('Browser.getWindowForTarget')
  const change = (bounds: Parameters<typeof client.send<'Browser.setWindowBounds'>>[1]) =>
    client.send('Browser.setWindowBounds', bounds)
  if (isShown) {
    await change({ windowId, bounds: { windowState: 'normal' } })
    await change({ windowId, bounds: { left: x, top: y, width, height } })
  } else {
    await change({ windowId, bounds: { windowState: 'minimized' } })
  }
  await client.detach()
  return isShown
}

/** Puts a text where other programs paste from. */
export async function copyOnScreen(page: Page, text: string): Promise<void> {
  const client = await page.context().newCDPSession(page)
  await client.send('Runtime.evaluate', {
    expression: `navigator.clipboard.writeText(${JSON.stringify(text)})`,
    awaitPromise: true,
    userGesture: true, // else the page would have to ask
  })
  await client.detach()
}
