import { expect, test } from './fixtures.ts'

test.use({ hasSharedProcess: false })

test('a page that crashes while it records is missed in the widget, where the session goes on', async ({
  desktop,
}) => {
  const main = await desktop.signIn('owner')
  const widget = await desktop.widget()
  await main.getByRole('button', { name: 'Start session' }).first().click()
  await main.getByRole('menuitem', { name: 'In-person' }).click()
  await expect(main.getByText('Recording…')).toBeVisible()

  await expect(widget.getByRole('status', { name: 'Recording' })).toBeVisible()

  const again = await desktop.crash(main)
  await expect(widget.getByText('Recording stopped')).toBeVisible()
  await widget.getByRole('button', { name: 'Open Halvend' }).hover()
  // The page may still load.
  await widget.getByRole('button', { name: 'Resume' }).click()
  await expect(again.getByText('Recording…')).toBeVisible()
  await expect(widget.getByText('Recording stopped')).toBeHidden()
})
