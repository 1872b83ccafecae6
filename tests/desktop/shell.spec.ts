/*
 * Follows the application through sign-in by the browser, a restart without an answer from the
 * server, and closing, relaunching and quitting on Windows. The Playwright `page` plays the
 * browser, while `desktop` drives the shell and its windows. Links that the browser would hand to
 * the system are passed back to the application by the test.
 */
import type { Page } from '@playwright/test'
import { followDeepLinks } from '../../local/desktop-runtime/deep-links.ts'
import { expect, test, untilShellKnows } from './fixtures.ts'

const home = (page: Page) => page.getByRole('heading', { name: /Olivia/ })

test('the browser signs the application in, and it stays signed in after a restart without a network', async ({
  desktop,
  page,
  control,
}) => {
  const main = await desktop.page('main')
  await main.getByRole('button', { name: 'Sign in via browser' }).click()
  await expect.poll(async () => (await desktop.system()).openedAddresses).toHaveLength(1)
  // The widget has to exist before its state is read once below. Until somebody signs in it is
  // there, but hidden.
  await expect.poll(() => desktop.window('widget')).toBeTruthy()
  expect(await desktop.window('widget')).toMatchObject({ isVisible: false })

  const { openedAddresses } = await desktop.system()
  // Stands before the sign-in, since the link that ends it would otherwise lead nowhere.
  await followDeepLinks(page, (link) => void desktop.call('app.openUrl', link))
  // The poll above has seen exactly one address, so `join` returns just that one.
  await page.goto(openedAddresses.join())
  await page.getByLabel('Email', { exact: true }).first().fill('owner@demo.example')
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await page.getByRole('button', { name: 'Sign in', exact: true }).click()
  await expect(home(main)).toBeVisible()
  // The widget appears without taking the focus from the window in use.
  await expect.poll(() => desktop.window('widget')).toMatchObject({ isVisible: true, isFocused: false })

  // Set before the restart, so that the first question of who is signed in already meets it. It
  // holds until the release below.
  await control({ rule: { on: 'GET /api/me', status: 0, times: 0 } })
  await desktop.restart()
  const restarted = await desktop.page('main')
  await expect(restarted.getByText('No connection')).toBeVisible()
  await control({ release: {} })
  await expect(home(restarted)).toBeVisible()
})

async function tellUploadPending(page: Page, isPending: boolean) {
  // The function runs in the page and sees no variables of the test, so the value is handed over
  // as an argument.
  await page.evaluate((isPending) => window.desktopBridge?.setAudioUploadPending(isPending), isPending)
  await untilShellKnows(page)
}

test.describe('on Windows', () => {
  test.use({ platform: 'win32' })

  test('a closed window only hides, a second launch brings it back, and the tray quits', async ({
    desktop,
  }) => {
    const main = await desktop.page('main')
    await expect.poll(() => desktop.window('main')).toMatchObject({ isVisible: true })
    const { id = 0 } = (await desktop.window('main')) ?? {}
    await desktop.call('windows.close', id)
    expect(await desktop.window('main')).toMatchObject({ isVisible: false })

    // The second process ends with 0, and the window that was hidden above comes back in the first
    // one.
    expect(await desktop.launchAgain('halvend-dev://open')).toBe(0)
    await expect.poll(() => desktop.window('main')).toMatchObject({ isVisible: true, isFocused: true })

    await desktop.call('tray.rightClick')
    await tellUploadPending(main, true)
    await desktop.call('tray.choose', 'Quit Halvend (Dev)')
    expect(await desktop.answer('Cancel')).toMatchObject({ message: 'Session audio is still uploading.' })

    // The refused quit has left the application running. With the upload reported as done, the
    // same choice now ends it.
    await tellUploadPending(main, false)
    await desktop.call('tray.choose', 'Quit Halvend (Dev)').catch(() => undefined)
    expect(await desktop.ended()).toBe(0)
  })
})
