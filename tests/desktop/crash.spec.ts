import { expect, test } from './fixtures.ts'

test('a page that crashes while it records comes back with the session, which goes on', async ({
  desktop,
}) => {
  const main = await desktop.signIn('owner')
  await main.getByRole('button', { name: 'Start session' }).first().click()
  await main.getByRole('menuitem', { name: 'In-person' }).click()
  await expect(main.getByText('Recording…')).toBeVisible()

  const again = await desktop.crash(main)
  await again.getByRole('button', { name: 'Resume' }).click()
  await expect(again.getByText('Recording…')).toBeVisible()
})
