import type { Page } from '@playwright/test'

/** From the next page on, what the speech service says does not arrive while the line is weak, also after a reload. */
export async function openWeakLine(page: Page) {
  await page.addInitScript(() => {
    globalThis.WebSocket = class extends WebSocket {
      constructor(address: string | URL) {
        super(address)
        this.addEventListener('message', (message) => {
          if (sessionStorage.getItem('isLineWeak') === 'true') message.stopImmediatePropagation()
        })
      }
    }
  })
  return (isWeak: boolean) =>
    page.evaluate((value) => sessionStorage.setItem('isLineWeak', value), String(isWeak))
}
