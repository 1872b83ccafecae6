/*
 * Imitates two limits of Safari with scripts that replace browser functions before the page's own
 * code runs, then checks that copying a note and downloading several files still work. Both
 * scripts are sent to the page as text, so they can't use anything declared outside themselves.
 */
import { expect, test } from './fixtures.ts'

test.use({ permissions: ['clipboard-read', 'clipboard-write'] })
test.beforeEach(({ signIn }) => signIn('owner'))

/** Runs in the page before its own code. Safari lets a page copy only while it handles the click. */
function copyWithinClickOnly() {
  const { clipboard } = navigator
  const refuse = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  // Bound, because the clipboard's functions fail when called without their object.
  const allowed = { write: clipboard.write.bind(clipboard), writeText: clipboard.writeText.bind(clipboard) }
  Object.assign(clipboard, { write: refuse, writeText: refuse })
  const watch = () => {
    Object.assign(clipboard, allowed)
    // Runs after the click's handlers, so a copy that waits for the network first comes too late
    // and is refused.
    setTimeout(() => Object.assign(clipboard, { write: refuse, writeText: refuse }))
  }
  // Capturing on the window comes before the handlers of the button, which therefore find copying
  // allowed.
  addEventListener('click', watch, { capture: true })
}

test('whoever comes back from the record system copies the note, though it is being read anew', async ({
  page,
  control,
}) => {
  await page.addInitScript(copyWithinClickOnly)
  await page.goto('/visits/130')
  const copy = page.getByRole('button', { name: 'Copy', exact: true })
  await expect(copy).toBeVisible()
  await control({ rule: { on: 'GET /api/visits/130', hold: true } })
  // Begins to wait before the event that causes the request, so that it can't be missed.
  const reading = page.waitForRequest('**/api/visits/130')
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await reading
  await copy.click()
  await control({ release: {} })
  await expect(page.getByText('Note copied to clipboard')).toBeVisible()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('lisinopril')
})

/** Runs in the page before its own code. Safari gives up a download that it hasn't begun when the next one comes. */
function downloadOneAtATime() {
  let next: number
  HTMLAnchorElement.prototype.click = function start() {
    clearTimeout(next)
    // Calls the inherited click, as the anchor's own is this function. Four clicks within 200 ms
    // would leave one download, the last.
    next = window.setTimeout(() => HTMLElement.prototype.click.call(this), 200)
  }
}

test('all files that are chosen for a download arrive', async ({ page }) => {
  await page.addInitScript(downloadOneAtATime)
  const names: string[] = []
  page.on('download', (download) => names.push(download.suggestedFilename()))
  await page.goto('/patients/1?tab=patient-data')
  const card = page.locator('[data-slot=patient-files-card]')
  // Listing the checkboxes doesn't wait, so the rows have to be there first.
  await expect(card.getByRole('row').nth(5)).toBeVisible()
  // Indexes 1 to 4, hence the four downloads expected below.
  for (const box of (await card.getByRole('checkbox').all()).slice(1, 5)) await box.check()
  await card.getByRole('button', { name: 'Download', exact: true }).click()
  await expect.poll(() => names.length).toBe(4)
})
