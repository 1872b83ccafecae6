import { expect, test } from './fixtures.ts'

test('a reminder shows above other applications when the widget cannot show it, and starts its session', async ({
  desktop,
  control,
}) => {
  const start_date = new Date(Date.now() + 9 * 60_000).toISOString()
  await control({ set: { path: 'visits/101', value: { start_date } } })
  const main = await desktop.signIn('owner')
  await expect.poll(() => desktop.window('widget')).toMatchObject({ isVisible: true })
  await desktop.call('windows.hide', (await desktop.window('widget'))?.id)
  await main.evaluate(() => window.desktopBridge?.setPreSessionLeadMinutes(10))

  const toast = await desktop.page('toast')
  await expect(toast.getByText(/^Starts in \d minutes$/)).toBeVisible()
  expect(await desktop.window('toast')).toMatchObject({
    isVisible: true,
    isFocused: false,
    ignoresMouse: true,
  })
  const start = toast.getByRole('button', { name: 'Start session' })
  await start.hover()
  await expect.poll(() => desktop.window('toast')).toMatchObject({ ignoresMouse: false })
  await start.click()
  await expect(main.getByText('Recording…')).toBeVisible()
  await expect.poll(() => desktop.window('toast')).toMatchObject({ isVisible: false, ignoresMouse: true })
})

test('a start from the widget that fails has its card in front of other windows, which starts it after all', async ({
  desktop,
  control,
}) => {
  const main = await desktop.signIn('owner')
  const widget = await desktop.widget()
  await control({ rule: { on: 'PUT /api/visits/*', status: 500, times: 0 } })
  const button = (name: RegExp) => widget.getByRole('button', { name }).first()
  await button(/^Halvend — next session/).hover()
  await button(/^Upcoming · \d+ today/).click()
  await button(/^Start session /).click()
  const card = widget.getByRole('alert').filter({ hasText: "We couldn't start the session" })
  await expect(card).toBeVisible()

  await control({ release: {} })
  await card.getByRole('button', { name: 'Start session' }).click()
  await expect(main.getByText('Recording…')).toBeVisible()
  await expect(card).toBeHidden()
})
