import type { Locator } from '@playwright/test'
import { expect, test } from './fixtures.ts'

test.use({
  permissions: ['clipboard-read', 'clipboard-write', 'microphone'],
  viewport: { width: 1280, height: 1400 },
})

/** As a hand does: where the button is, whatever lies over it by now. `click()` would wait until nothing does. */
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

test('a notice leaves the button of a reminder free', async ({ page, signIn, control }) => {
  const inAMinute = new Date(Date.now() + 55_000).toISOString()
  await control({ set: { path: 'visits/101', value: { start_date: inAMinute, status: 'pending' } } })
  await signIn('owner')
  await page.goto('/visits/110')
  const start = page.getByRole('alert').getByRole('button', { name: 'Start session' })
  await expect(start).toBeVisible()
  await page.getByRole('button', { name: 'Copy', exact: true }).click()
  // One that has just come takes no press anyway.
  await expect(page.locator('[data-sonner-toast]')).toHaveCSS('pointer-events', 'auto')
  await pressItsPlace(start)
  await expect(page.getByText('Recording…')).toBeVisible()
})

test('the notice of a linked patient leaves the next question free, which moves up to it', async ({
  page,
  signIn,
  control,
}) => {
  const [start_at, end_at] = [2, 1].map((hours) => new Date(Date.now() - hours * 3_600_000).toISOString())
  await control(
    { set: { path: 'visits/121', value: { start_date: start_at } } },
    { set: { path: 'calendar_events/event-overlap-1', value: { title: 'Phone hour', start_at, end_at } } },
  )
  await signIn('owner')
  await page.goto('/visits/121')
  await page.getByRole('button', { name: 'Link session to Helen Marsh' }).click()
  await expect(page.getByRole('button', { name: 'Undo' })).toBeVisible()
  await expect(page.locator('[data-sonner-toast]')).toHaveCSS('pointer-events', 'auto')
  const link = page.getByRole('button', { name: 'Link event' })
  await expect(link).toBeEnabled()
  await expect(page.locator('section', { has: link })).toHaveCSS('pointer-events', 'auto')
  await pressItsPlace(link)
  await expect(page.getByText('Session linked to Phone hour')).toBeVisible()
})
