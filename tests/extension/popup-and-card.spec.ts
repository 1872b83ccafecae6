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

test('the card stands aside for the popup, which leads to the call, and stays away once closed', async ({
  page,
  extension,
  openCall,
}) => {
  const app = await openAppPage(page)
  const call = await openCall(ROOM)
  await expect.poll(app.heard).toContainEqual({ type: 'call-started', platform: 'google-meet' })
  await app.ask({ type: 'await-call-tab' })
  await expect(cardIn(call)).toBeVisible()

  const popup = await extension.openPopup()
  await expect(popup.getByRole('heading', { name: 'Your call is on another tab' })).toBeVisible()
  await expect(cardIn(call)).toBeHidden()
  await popup.getByRole('button', { name: 'Go to the call' }).click()
  await expect.poll(() => popup.isClosed()).toBe(true)
  await expect(cardIn(call)).toBeVisible()
  expect(await call.evaluate(() => document.visibilityState)).toBe('visible')

  await dismissCard(call)
  await expect(cardIn(call)).toBeHidden()
  const dismissed = () =>
    extension.worker.evaluate(async () => (await chrome.storage.session.get()).dismissedCardTabId)
  await expect.poll(dismissed).toBe(await extension.tabIdOf(call))
})
