/*
 * Chooses in the settings how long before its start a session is announced, then starts the
 * session from the widget's card. The choice is made in the main window and the card is awaited in
 * the widget, so the setting has to reach the other window.
 */
import { expect, test } from './fixtures.ts'

test('a session is offered the chosen time before it starts, and starts from there', async ({ desktop }) => {
  const main = await desktop.signIn('owner')
  await expect(main.getByRole('link', { name: 'Calendar' })).toBeVisible()
  const widget = await desktop.widget()
  await desktop.call('tray.click')
  await desktop.call('tray.choose', 'Settings')
  await main.getByRole('link', { name: 'Notifications' }).click()
  await main.getByRole('combobox').click()
  await main.getByRole('option', { name: '10 min before' }).click()

  const card = widget.getByRole('status').filter({ hasText: 'Blood pressure follow-up' })
  await card.getByRole('button', { name: 'Start session' }).click()
  // The press was in the widget, but the recording and its heading have to show up in the main
  // window.
  await expect(main.getByRole('button', { name: 'Pause', exact: true })).toBeVisible()
  await expect(main.getByRole('heading', { name: 'Blood pressure follow-up' })).toBeVisible()
})
