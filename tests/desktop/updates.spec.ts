/*
 * Installs a ready update around a recording: it is refused while words could be lost, and
 * afterwards the session is found again. The tests offer a newer version, let the shell fetch it,
 * and then try the update from the page or the tray. `ended` and `start` frame the restart, after
 * which the main page has to be asked for anew. Over a weak line, `record` brings a session to the
 * point where spoken words are still on their way.
 */
import type { Page } from '@playwright/test'
import { openWeakLine } from '../held-words.ts'
import { type Desktop, expect, test, untilShellKnows } from './fixtures.ts'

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
  // The button is shown but disabled during the recording, and the tray entry, which can still be
  // chosen, answers with a message instead.
  await expect(update).toHaveAttribute('aria-disabled', 'true')
  await desktop.call('tray.click')
  await desktop.call('tray.choose', 'Restart to Update')
  expect(await desktop.answer('OK')).toMatchObject({ message: 'The update is ready to install.' })

  // Pausing is what unlocks the update: the same button that was disabled above can now be
  // pressed.
  await page.getByRole('button', { name: 'Pause' }).click()
  await update.click()
  await desktop.ended()
  await desktop.start()
  const updated = await desktop.page('main')
  await updated.getByRole('button', { name: 'Return to active recording session' }).click()
  await expect(updated.getByRole('button', { name: 'Resume', exact: true })).toBeVisible()
  // The origin is taken from the running page, so the test needs no fixed address. The part after
  // `#` is the route within the application.
  await updated.goto(`${new URL(updated.url()).origin}/#/settings/general`)
  await expect(updated.getByText('Version 2.4.0 · Up to date')).toBeVisible()
})

/**
 * A locator, not a list: it is looked up again at each use, so counts and positions follow the
 * transcript as it grows.
 */
const linesOf = (page: Page) => page.getByRole('log', { name: 'Transcript' }).getByRole('paragraph')

test.describe('over a weak line', () => {
  /** Somebody speaks, and an update is ready. */
  async function record(desktop: Desktop) {
    const page = await desktop.signIn('owner')
    // Comes before the reload and the session, so that the page loads and records with the line
    // already under the test's control. It stays fast until `slowDown(true)`.
    const slowDown = await openWeakLine(page)
    await page.reload()
    await desktop.fetchUpdate()
    await page.getByRole('button', { name: 'Start session' }).first().click()
    await page.getByRole('menuitem', { name: 'In-person' }).click()
    await page.getByRole('button', { name: 'Show transcription' }).click()
    // Position 1 is the second line. Words have to arrive normally before the line is slowed down.
    await expect(linesOf(page).nth(1)).toBeVisible()
    await slowDown(true)
    await page.waitForTimeout(3_000) // somebody speaks
    await desktop.call('tray.click')
    return page
  }
  // Runs before `record`, whose `fetchUpdate` needs the newer version on offer.
  test.beforeEach(({ control }) => control({ set: { path: 'settings', value: { latest_version: '2.4.0' } } }))

  test('an update keeps what was said right before the pause', async ({ desktop }) => {
    const page = await record(desktop)
    // Counted before the pause, as the lines that had already made it through. Positions start at
    // 0, so with 2 lines counted, `nth(2)` below asks for a third one: words that were still on
    // their way.
    const lines = await linesOf(page).count()
    await page.getByRole('button', { name: 'Pause', exact: true }).click()
    await expect(page.getByRole('button', { name: 'Resume', exact: true })).toBeVisible()
    // The shell must know of the pause, or it could still refuse the update.
    await untilShellKnows(page)
    await desktop.call('tray.choose', 'Restart to Update').catch(() => undefined)
    expect(await desktop.ended()).toBe(0)
    await desktop.start()
    const updated = await desktop.page('main')
    await updated.getByRole('button', { name: 'Return to active recording session' }).click()
    await updated.getByRole('button', { name: 'Show transcription' }).click()
    await expect(linesOf(updated).nth(lines)).toBeVisible()
  })

  test('an update waits for the last words of an ended session', async ({ desktop }) => {
    const page = await record(desktop)
    await page.getByRole('button', { name: 'End session' }).click()
    await page.getByRole('button', { name: 'End and save' }).click()
    // The widget is ready for the next patient by now.
    await expect(page.getByRole('button', { name: 'Go on meanwhile' })).toBeVisible()
    // No `catch` here, unlike above: the application has to stay, and answers with the message.
    await desktop.call('tray.choose', 'Restart to Update')
    expect(await desktop.answer('OK')).toMatchObject({ message: 'The update is ready to install.' })
  })
})
