/*
 * Works through the list of sessions as its users do: filtering, searching, linking patients,
 * trashing and restoring, paging, and moving by keyboard. Most steps end in a check that waits for
 * the page, but where a change must show at once the rows are counted without waiting. Some tests
 * hold back requests, so that what the list shows can't come from a fresh answer. Others put
 * sessions of their own into the backend before the page opens.
 */
import { expect, stopClock, test } from './fixtures'

test('a session is found, gets its patient, goes to the trash and comes back', async ({ page, signIn }) => {
  await signIn('owner')
  await page.goto('/visits')

  await page.getByRole('button', { name: /without a patient/ }).click()
  await expect(page).toHaveURL(/patient=not-linked&date=last-7-days/)

  // Opened again without the range of days, which could hide the session.
  await page.goto('/visits?patient=not-linked')
  // A locator is looked up anew at each use, so this one serves for the list, the trash and the
  // restored row alike.
  const row = page.getByRole('main').getByRole('listitem').filter({ hasText: 'Diabetes group' })
  await row.getByRole('button', { name: 'Link patient to Diabetes group' }).click()
  await page.getByRole('combobox').click()
  await page.keyboard.type('Helen')
  await page.getByRole('option', { name: /Helen Marsh/ }).click()
  await page.getByRole('button', { name: 'Link patient', exact: true }).click()
  await expect(page.getByText('Patient linked')).toBeVisible()
  // Once it has a patient, the session no longer fits the filter for sessions without one.
  await expect(row).toHaveCount(0)

  await page.getByPlaceholder('Search by session or patient').fill('Diabetes group')
  // Takes away the filter for unlinked sessions but keeps the search, as the message about
  // "Diabetes group" below shows.
  await page.getByRole('button', { name: 'Clear filters' }).first().click()
  // A list with one pattern demands exactly one row, which must name the session and then its new
  // patient.
  await expect(page.getByRole('main').getByRole('listitem')).toHaveText([/Diabetes group.*Helen Marsh/])
  await row.getByRole('button', { name: 'Session actions for Diabetes group' }).click()
  await page.getByRole('menuitem', { name: 'Move to trash' }).click()
  // The menu item asks for a confirmation, and this button gives it.
  await page.getByRole('button', { name: 'Move to trash' }).click()
  await expect(page.getByText('No sessions match “Diabetes group”')).toBeVisible()

  await page.getByRole('tab', { name: 'Recently deleted' }).click()
  await row.getByRole('button', { name: 'Restore Diabetes group' }).click()
  await expect(page.getByText('Session restored')).toBeVisible()
  await page.getByRole('tab', { name: 'Sessions' }).click()
  await expect(row).toBeVisible()
})

test('a press on whose session it is opens it, as one anywhere else in its row does', async ({
  page,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/visits')
  const row = page.getByRole('main').getByRole('listitem').filter({ hasText: 'Helen Marsh' }).last()
  // As a hand does it: at that place, whatever lies there.
  await row.getByText('Helen Marsh').click({ force: true })
  await expect(page.getByRole('tab', { name: 'Full transcript' })).toBeVisible()
})

test('the list stays where it is when the menu of its last row in sight is closed', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 1280, height: 600 })
  await signIn('owner')
  await page.goto('/visits')
  const row = page.getByRole('button', { name: /^Session actions/ }).nth(9)
  // Puts the button at the lower edge of the window, where an opening or closing menu is most
  // likely to make the list scroll.
  await row.evaluate((button) => button.scrollIntoView({ block: 'end' }))
  const before = await row.boundingBox()
  await row.click()
  await page.keyboard.press('Escape')
  // Waits until the focus is back on the button, since giving it back could itself move the list.
  // The position is measured after that.
  await expect(row).toBeFocused()
  expect(await row.boundingBox()).toEqual(before)
})

test('what the keyboard chooses on its way up the list is not covered by the name of a month', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 1280, height: 600 })
  await signIn('owner')
  await page.goto('/visits')
  // Starts at the sixteenth button, so that there is a list above to walk back through in a low
  // window.
  await page
    .getByRole('button', { name: /^Session actions/ })
    .nth(15)
    .focus()
  for (let step = 0; step < 24; step += 1) {
    await page.keyboard.press('Shift+Tab')
    // Asks which element lies on top, 8 pixels in from the corner of the focused one. A heading
    // that covers it would be found instead, and contains would give false; so would a point
    // outside the window, where nothing is found.
    const isSeen = await page.locator(':focus').evaluate((chosen) => {
      const { left, top } = chosen.getBoundingClientRect()
      return chosen.contains(document.elementFromPoint(left + 8, top + 8))
    })
    expect(isSeen, `step ${step}`).toBe(true)
  }
})

test("the week's figures count the sessions below them, and a colleague's plan is not called over", async ({
  page,
  signIn,
  control,
}) => {
  // The first entry empties the collection of visits. It has to come before the two that follow,
  // or it would remove them too.
  const [nobody, colleague] = [{ set: { path: 'visits', value: null } }, { user_id: 4, patient_id: 1 }]
  await control(
    nobody,
    { set: { path: 'visits/901', value: { ...colleague, name: 'Knee check', status: 'completed' } } },
    { set: { path: 'visits/902', value: { ...colleague, name: 'Plan', status: 'pending' } } },
  )
  await signIn('owner')
  await page.goto('/visits')
  // Two sessions exist, but the pending one is not counted. Exact, since "1 session" is also a
  // part of "11 sessions".
  await expect(page.getByText('1 session', { exact: true })).toBeVisible()
  await page.getByRole('link', { name: 'Plan' }).click()
  await expect(page.getByText("Your note appears here once it's generated")).toBeVisible()
})

test("the next page of a patient's sessions opens at its beginning", async ({ page, signIn, control }) => {
  // Numbers 900 to 939, enough to fill more than one page.
  const sessions = Array.from({ length: 40 }, (_, index) => ({
    set: { path: `visits/${900 + index}`, value: { patient_id: 1, status: 'completed' } },
  }))
  await control(...sessions)
  await page.setViewportSize({ width: 1280, height: 600 })
  await signIn('owner')
  await page.goto('/patients/1')
  await page.getByRole('button', { name: 'Next page' }).click()
  await expect(page.getByRole('button', { name: 'Go to page 2', exact: true })).toHaveAttribute(
    'aria-current',
    'page',
  )
  // The low window makes a leftover scroll position visible: the upper rows would be out of sight
  // if the list had stayed at its end.
  await expect(page.getByRole('row').nth(1)).toBeInViewport()
})

test('a search asks once, on its first page, and Back leads to where it began', async ({
  page,
  signIn,
  control,
}) => {
  // Needs enough sessions for a third page to exist.
  await control({ reset: { seed: 'many' } })
  await page.clock.install()
  await signIn('solo')
  await page.goto('/visits?page=3')
  // Lets the page settle before requests are watched, so that its first reading is over.
  await expect(page.getByRole('button', { name: 'Go to page 3', exact: true })).toHaveAttribute(
    'aria-current',
    'page',
  )

  const searches: string[] = []
  page.on('request', (request) => {
    if (/api\/visits\?.*search/.test(request.url())) searches.push(request.url())
  })
  // Time stands still while the eight characters are typed, so a slow test run can't split them
  // into several searches.
  await stopClock(page)
  await page.getByPlaceholder('Search by session or patient').pressSequentially('visit 19')
  await page.clock.resume()
  await expect(page).toHaveURL(/searchText=visit/)
  await expect(page.getByRole('button', { name: 'Go to page 1', exact: true })).toHaveAttribute(
    'aria-current',
    'page',
  )
  // One request in all: neither one for each character nor an extra one for page 3 before the move
  // to page 1.
  expect(searches).toHaveLength(1)

  await page.goBack()
  await expect(page.getByRole('button', { name: 'Go to page 3', exact: true })).toHaveAttribute(
    'aria-current',
    'page',
  )
  // Back has to undo the search along with the page number, or the field would disagree with the
  // list.
  await expect(page.getByPlaceholder('Search by session or patient')).toHaveValue('')
})

test('a patient who is linked late leaves the dialog of the next session open', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/visits?patient=not-linked')
  const link = page.getByRole('button', { name: /^Link patient to/ })
  const dialog = page.getByRole('dialog', { name: 'Link a patient' })
  await link.first().click()
  await dialog.getByRole('combobox').click()
  await page.keyboard.type('Helen')
  await page.getByRole('option', { name: /Helen Marsh/ }).click()
  // Keeps the first link waiting, so that its answer can arrive while another session's dialog is
  // open.
  await control({ rule: { on: 'PUT /api/visits/*', hold: true } })
  await dialog.getByRole('button', { name: 'Link patient', exact: true }).click()
  await page.keyboard.press('Escape')
  await expect(dialog).toBeHidden()

  // Opens the dialog for a different session before the held answer is let go.
  await link.last().click()
  await control({ release: {} })
  await expect(page.getByText('Patient linked')).toBeVisible()
  // Checked after the message, when the late answer has been dealt with and would have closed the
  // wrong dialog.
  await expect(dialog).toBeVisible()
})

test('a session has left the list before the next one can be pressed', async ({ page, signIn, control }) => {
  await signIn('owner')
  await page.goto('/visits?patient=not-linked')
  const rows = page.getByRole('main').getByRole('listitem')
  const dialog = page.getByRole('dialog')
  // The counts below don't wait, so the list must be complete here.
  await expect(rows).toHaveCount(7)
  // From here on the list can't be read anew, so a row that goes must be taken out by the page
  // itself.
  await control({ rule: { on: 'GET /api/visits', hold: true, times: 0 } })

  await rows
    .first()
    .getByRole('button', { name: /^Link patient/ })
    .click()
  await dialog.getByRole('combobox').click()
  await page.getByRole('option').first().click()
  await dialog.getByRole('button', { name: 'Link patient', exact: true }).click()
  await expect(dialog).toBeHidden()
  // Counted once, without retrying: 7 rows become 6 by the time the dialog has closed. A check
  // that waits would also accept a row that lingers and could still be pressed.
  expect(await rows.count()).toBe(6)

  await rows
    .first()
    .getByRole('button', { name: /^Session actions/ })
    .click()
  await page.getByRole('menuitem', { name: 'Move to trash' }).click()
  await dialog.getByRole('button', { name: 'Move to trash' }).click()
  await expect(dialog).toBeHidden()
  // The same for the trash: 6 rows become 5.
  expect(await rows.count()).toBe(5)
})

test('a session that got its patient on its own page is gone from the list that one comes back to', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/visits?patient=not-linked')
  const rows = page.getByRole('main').getByRole('listitem')
  await expect(rows).toHaveCount(7)
  await rows.getByRole('link', { name: 'Blood pressure follow-up' }).first().click()
  // Held before the link is made, so the list that comes back can't owe its shorter length to a
  // new answer.
  await control({ rule: { on: 'GET /api/visits', hold: true, times: 0 } })
  await page.getByRole('button', { name: 'Link session to Ingrid Solberg' }).click()
  await expect(page.getByText('Session linked to Ingrid Solberg')).toBeVisible()
  await page.getByRole('button', { name: 'Back' }).click()
  // One less than the 7 at the start, while the request for the list is still held.
  await expect(rows).toHaveCount(6)
})

test('a session that another window has put into the trash goes from this list too', async ({
  page,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/visits')
  const row = page.getByRole('main').getByRole('listitem').filter({ hasText: 'Diabetes group' })
  await expect(row).toBeVisible()
  // A page of the same context shares the sign-in, like a second window of one browser.
  const other = await page.context().newPage()
  await other.goto(page.url())

  // The other window goes first. This one then trashes a session that is already in the trash, and
  // must report it as done rather than as an error.
  for (const tab of [other, page]) {
    await tab.getByRole('button', { name: 'Session actions for Diabetes group' }).click()
    await tab.getByRole('menuitem', { name: 'Move to trash' }).click()
    await tab.getByRole('dialog').getByRole('button', { name: 'Move to trash' }).click()
    await expect(tab.getByText('"Diabetes group" was moved to trash')).toBeVisible()
  }
  // Undo is pressed in the window that came second, and must bring the session back there as well.
  await page.getByRole('button', { name: 'Undo' }).click()
  await expect(row).toBeVisible()
})

test('the sessions of a patient who was made by mistake are found, and given to the right one', async ({
  page,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/patients/8')
  await page.getByRole('button', { name: 'Delete patient' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Delete patient' }).click()
  await expect(page).toHaveURL(/\/patients$/)

  await page.getByRole('link', { name: 'Scribe' }).click()
  await page.getByRole('button', { name: /without a patient/ }).click()
  const deleted = page.getByRole('main').getByRole('listitem').filter({ hasText: 'Deleted patient' })
  // Serves both the menu of a row and that of a session's own page, as each offers the same item.
  // The caller has to open the menu first.
  const giveToHelen = async () => {
    await page.getByRole('menuitem', { name: 'Change patient' }).click()
    await page.getByRole('combobox').click()
    // Typed with the family name first, so the search must find "Helen Marsh" whatever the order
    // of the words.
    await page.keyboard.type('Marsh Helen')
    await page.getByRole('option', { name: /Helen Marsh/ }).click()
    await page.getByRole('button', { name: 'Link patient', exact: true }).click()
  }
  // Waits for at least one row, because the count below is taken at once and would give 0 for a
  // list still loading.
  await expect(deleted).not.toHaveCount(0)
  const found = await deleted.count()
  await deleted
    .first()
    .getByRole('button', { name: /^Session actions/ })
    .click()
  await giveToHelen()
  // One session was given away, so with 3 found, 2 would be left. At least one more is needed for
  // the steps below.
  await expect(deleted).toHaveCount(found - 1)

  await deleted.first().getByRole('link').click()
  await page.getByRole('button', { name: 'Patient options' }).click()
  await giveToHelen()
  // The name may also stand in hidden elements, so these are filtered out before the first one is
  // taken.
  await expect(page.getByText('Helen Marsh').filter({ visible: true }).first()).toBeVisible()
})
