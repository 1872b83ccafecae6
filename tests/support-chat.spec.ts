/*
 * Opens the support messenger by an address parameter and by its button, then refuses its script
 * and expects the button to lead to the support page instead.
 */
import { expect, test } from './fixtures.ts'

test('support opens beside the page, and on its own page where the messenger is blocked', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('solo')
  await page.goto('/patients?support=open')
  const messenger = page.locator('iframe[name=intercom-messenger-frame]')
  await expect(messenger).toBeVisible()
  // The parameter is gone once it has worked.
  await expect(page).toHaveURL(/\/patients$/)
  await messenger.contentFrame().getByRole('button', { name: 'Close' }).click()
  await page.getByRole('button', { name: 'Contact support' }).click()
  await expect(messenger).toBeVisible()

  await control({ rule: { on: 'GET /stand-ins/support-chat.js', status: 0, times: 0 } })
  await page.reload()
  await page.getByRole('heading', { level: 1, name: 'Patients' }).waitFor()
  // The wait starts before the click, or the new window could open unnoticed.
  const supportPage = page.waitForEvent('popup')
  await page.getByRole('button', { name: 'Contact support' }).click()
  await expect(await supportPage).toHaveURL(/\/site\/support$/)
})
