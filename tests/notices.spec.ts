import type { Locator } from '@playwright/test'
import { expect, test } from './fixtures.ts'

test.use({
  permissions: ['clipboard-read', 'clipboard-write', 'microphone'],
  viewport: { width: 1280, height: 1400 },
})

/** As a hand does: where the button is, whatever lies over it by now. No step of a journey goes there otherwise. */
async function pressItsPlace(button: Locator) {
  await expect(button).toBeVisible()
  const place = await button.boundingBox()
  if (!place) throw new Error('It has gone.')
  await button.page().mouse.click(place.x + place.width / 2, place.y + place.height / 2, { delay: 80 })
}

test('whoever presses on in a hurry copies the note and starts the next session under notices that have just come', async ({
  page,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/visits')
  await page.getByRole('button', { name: 'Dismiss' }).click()
  await page.getByRole('button', { name: 'Session actions for Diabetes group' }).click()
  await page.getByRole('menuitem', { name: 'Move to trash' }).click()
  await page.getByRole('button', { name: 'Move to trash' }).click()
  await expect(page.getByRole('button', { name: 'Undo' })).toBeVisible()
  await pressItsPlace(page.locator('a[href="/visits/110"]'))
  await pressItsPlace(page.getByRole('button', { name: 'Copy', exact: true }))
  await expect(page.getByText('Note copied to clipboard')).toBeVisible()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('lisinopril')

  await page.getByRole('link', { name: 'Scribe' }).click()
  await pressItsPlace(page.getByRole('button', { name: 'Start session' }))
  await pressItsPlace(page.getByRole('menuitem', { name: 'In-person' }))
  await expect(page.getByText('Recording…')).toBeVisible()
})
