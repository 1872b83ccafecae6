import { expect, test } from './fixtures.ts'

test('an update waits for the recording, and a paused session is still there after the restart', async ({
  desktop,
  control,
}) => {
  const page = await desktop.signIn('owner')
  await page.getByRole('button', { name: 'Start session' }).first().click()
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  await expect(page.getByText('Recording…')).toBeVisible()

  await control({ set: { path: 'settings', value: { latest_version: '2.4.0' } } })
  await desktop.fetchUpdate()
  await expect.poll(() => desktop.call('menu.read')).toContain('  Restart to Update')
  const update = page
    .getByRole('region', { name: 'Update available' })
    .getByRole('button', { name: 'Update now' })
  await expect(update).toHaveAttribute('aria-disabled', 'true')
  await desktop.call('tray.click')
  await desktop.call('tray.choose', 'Restart to Update')
  expect(await desktop.answer('OK')).toMatchObject({ message: 'The update is ready to install.' })

  await page.getByRole('button', { name: 'Pause' }).click()
  await update.click()
  await desktop.ended()
  await desktop.start()
  const updated = await desktop.page('main')
  await updated.getByRole('button', { name: 'Return to active recording session' }).click()
  await expect(updated.getByRole('button', { name: 'Resume', exact: true })).toBeVisible()
  await updated.goto(`${new URL(updated.url()).origin}/#/settings/general`)
  await expect(updated.getByText('Version 2.4.0 · Up to date')).toBeVisible()
})
