/*
 * Follows a clinician from the settings page to the store and back, with the extension arriving
 * while the page is open. The context is replaced by a fresh browser without the extension, and
 * install later loads the folder that the worker's fixture has built. The page must notice this by
 * itself, since it is never reloaded.
 */
import { chromium, type BrowserContext } from '@playwright/test'
import { prepareDevice } from '../fixtures.ts'
import { expect, test as withExtension } from './fixtures.ts'

/** A browser that gets the extension later, as from the store. */
const test = withExtension.extend({
  context: async ({ launchOptions, baseURL }, provide) => {
    // Extensions stay possible although none is loaded yet; the debugging switch lets install add
    // one while the browser runs.
    const context = await chromium.launchPersistentContext('', {
      ...launchOptions,
      ...(baseURL && { baseURL }),
      ignoreDefaultArgs: ['--disable-extensions'],
      args: [...(launchOptions.args ?? []), '--enable-unsafe-extension-debugging'],
    })
    await prepareDevice(context, { hasNews: false, asksForNotifications: false, explainsTabSharing: false })
    await provide(context)
    await context.close()
  },
  page: async ({ context }, provide) => provide(await context.newPage()),
})

async function install(context: BrowserContext, path: string) {
  // Loading is a command to the browser, not to a page, hence the browser's own session.
  const browser = await context.browser()?.newBrowserCDPSession()
  await browser?.send('Extensions.loadUnpacked', { path })
}

test('the page that leads to the store sees the extension arrive, and shows how to keep it in sight', async ({
  page,
  context,
  signIn,
  extensionFolder,
}) => {
  await signIn('owner')
  await page.goto('/settings/general')
  const store = context.waitForEvent('page')
  await page.getByRole('button', { name: 'Add to Chrome' }).click()
  expect((await store).url()).toMatch(/extension$/)

  await expect(page.getByRole('dialog', { name: 'Add Halvend to Chrome' })).toBeVisible()
  // Only after the dialog is up, so that the arrival is seen by a waiting page.
  await install(context, extensionFolder)
  await page
    .getByRole('dialog', { name: 'Halvend is in Chrome' })
    .getByRole('button', { name: 'Continue' })
    .click()
  const welcome = page.getByRole('dialog', { name: 'Halvend is ready in Chrome' })
  await expect(welcome.getByRole('heading', { name: 'Pin Halvend to your toolbar' })).toBeVisible()
  await welcome.getByRole('button', { name: 'Skip for now' }).click()
  // Skipping closes the welcome but must leave a way back to the instructions.
  await expect(page.getByRole('button', { name: 'How to pin' })).toBeVisible()
})
