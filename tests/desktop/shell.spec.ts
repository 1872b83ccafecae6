import type { Page } from '@playwright/test'
import { followDeepLinks } from '../../local/desktop-runtime/deep-links.ts'
import { expect, test } from './fixtures.ts'

const home = (page: Page) => page.getByRole('heading', { name: /Olivia/ })

test('the browser signs the application in, and it stays signed in after a restart', async ({
  desktop,
  page,
}) => {
  const main = await desktop.page('main')
  await main.getByRole('button', { name: 'Sign in via browser' }).click()
  await expect.poll(async () => (await desktop.system()).openedAddresses).toHaveLength(1)
  expect(await desktop.window('widget')).toMatchObject({ isVisible: false })

  const { openedAddresses } = await desktop.system()
  await followDeepLinks(page, (link) => void desktop.call('app.openUrl', link))
  await page.goto(openedAddresses.join())
  await page.getByLabel('Email', { exact: true }).first().fill('owner@demo.example')
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await page.getByRole('button', { name: 'Sign in', exact: true }).click()
  await expect(home(main)).toBeVisible()
  await expect.poll(() => desktop.window('widget')).toMatchObject({ isVisible: true, isFocused: false })

  await desktop.restart()
  await expect(home(await desktop.page('main'))).toBeVisible()
})
