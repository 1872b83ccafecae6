/*
 * Runs sessions from the widget and compares it with the main window, which has to follow along.
 * The first test goes from the start of a session to its end with presses in the widget. The
 * second starts in the main window, cuts the connection and pauses from the widget. State is
 * checked in both windows, because a press in one has to take effect in the other.
 */
import { expect, test } from './fixtures.ts'

test('the widget starts a session of today, pauses it and ends it, and no key closes it', async ({
  desktop,
}) => {
  const main = await desktop.signIn('owner')
  const widget = await desktop.page('widget')
  await expect.poll(() => desktop.window('widget')).toMatchObject({ isVisible: true })
  // The widget is asked to close before anything else. The rest of the test works with the same
  // page, so it fails if the window really goes.
  await desktop.call('windows.close', (await desktop.window('widget'))?.id)
  // A string matches part of a name in any case, while a pattern can pin its beginning, as for
  // names that go on with a count or a session.
  const button = (name: string | RegExp) => widget.getByRole('button', { name })

  await button(/^Halvend — next session/).hover()
  await button(/^Upcoming · \d+ today/).click()
  await button(/^Start session /).click()
  await expect(widget.getByRole('status', { name: 'Recording' })).toBeVisible()
  await expect(main.getByText('Recording…')).toBeVisible()

  await button('Open Halvend').hover()
  await button('Pause').click()
  await expect(main.getByText('Paused').first()).toBeVisible()
  await button('Resume').click()
  await expect(widget.getByRole('status', { name: 'Recording' })).toBeVisible()

  await button('End session').click()
  // The first press opens a question with a button of the same name. Searching within the status
  // finds the one that confirms.
  await widget.getByRole('status').getByRole('button', { name: 'End session' }).click()
  await expect(button(/^Halvend —/)).toBeVisible()
  // The main window ends up at the visit, whose number is not known beforehand.
  await expect(main).toHaveURL(/\/visits\/\d+$/)
})

test('a microphone that waits for its connection is on in the widget, too, and can be turned off there', async ({
  desktop,
}) => {
  const main = await desktop.signIn('owner')
  const widget = await desktop.widget()
  const notice = main.getByText('Your microphone is still on.').first()
  await main.getByRole('button', { name: 'Start session' }).first().click()
  await main.getByRole('menuitem', { name: 'In-person' }).click()
  await expect(main.getByText('Recording…')).toBeVisible()
  // Cut once the recording runs, so the microphone is already on when the connection goes.
  await main.context().setOffline(true)
  await expect(notice).toBeVisible()
  await expect(widget.getByRole('status', { name: 'Recording' })).toBeVisible()
  await widget.getByRole('button', { name: 'Open Halvend' }).hover()
  await widget.getByRole('button', { name: 'Pause' }).click()
  // The notice has to go although the connection is still away: the pause turns the microphone off
  // without it.
  await expect(notice).toBeHidden()
  await expect(widget.getByRole('button', { name: 'Resume' })).toBeVisible()
})
