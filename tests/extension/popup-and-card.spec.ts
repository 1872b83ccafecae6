import type { Page } from '@playwright/test'
import { openAppPage } from './app-page.ts'
import { expect, test } from './fixtures.ts'

const ROOM = 'https://meet.google.com/abc-defg-hij'

/** Nothing but the place of the card can be seen from the page: its content is closed to it. */
const cardIn = (page: Page) => page.locator('halvend-call-card')

async function dismissCard(page: Page) {
  const box = await cardIn(page).boundingBox()
  if (!box) throw new Error('There is no card.')
  await page.mouse.click(box.x + box.width - 24, box.y + 24)
}

test('the card shows in the call while the application waits, until it is closed; the popup leads there', async ({
  page,
  extension,
  openCall,
}) => {
  const app = await openAppPage(page)
  const call = await openCall(ROOM)
  // Over the call's own tab the popup opens by itself, and the card would stand aside for it.
  const openPopups = () =>
    extension.worker.evaluate(
      async () => (await chrome.runtime.getContexts({ contextTypes: ['POPUP'] })).length,
    )
  await expect.poll(openPopups).toBe(1)
  await app.page.bringToFront()
  await expect.poll(openPopups).toBe(0)
  await app.ask({ type: 'await-call-tab' })
  await expect(cardIn(call)).toBeVisible()
  await dismissCard(call)
  await expect(cardIn(call)).toBeHidden()
  const closed = { event: 'extension_prompt_closed', prompt: 'in_page_card', how: 'dismissed' }
  await expect.poll(app.heard).toContainEqual(expect.objectContaining({ analytics: closed }))

  const popup = await extension.openPopup()
  await expect(popup.getByRole('heading', { name: 'Your call is on another tab' })).toBeVisible()
  await popup.getByRole('button', { name: 'Go to the call' }).click()
  await expect.poll(() => popup.isClosed()).toBe(true)
  await expect.poll(() => call.evaluate(() => document.visibilityState)).toBe('visible')
})
