/*
 * Takes the list of patients and the record of a single patient through searching, sorting,
 * editing, access, printing and narrow screens. Each test signs in for itself and sets up what it
 * needs. Control holds or refuses answers and changes stored data, and log shows which requests
 * the page really sent. Locators are kept in constants and looked up anew at each use, so one
 * constant serves across reloads and changed lists. Layout is checked by comparing scroll size
 * with client size: a difference of 0 means that nothing is cut off.
 */
import { expect, stopClock, test } from './fixtures'

test('patients are searched, filtered and sorted, and the order is remembered for each user', async ({
  page,
  signIn,
}) => {
  // The clock has to be installed before the page loads, so that the page's timers run on it and
  // can be stopped during typing.
  await page.clock.install()
  await signIn('owner')
  // Starting on page 2 makes it visible whether a search goes back to page 1.
  await page.goto('/patients?page=2')
  const names = page.getByRole('main').getByRole('table').getByRole('link')
  await expect(names.first()).toBeVisible()
  const searches: string[] = []
  page.on('request', (request) => {
    if (/api\/patients\?.*search/.test(request.url())) searches.push(request.url())
  })
  // With the clock stopped, no timer of the page can run out between two keys, however slowly the
  // test machine types.
  await stopClock(page)
  await page.getByPlaceholder('Search by name').pressSequentially('helen')
  await page.clock.resume()
  await expect(names).toHaveText(['Helen Marsh'])
  // Five letters must cause four requests at most, so a request for every key would fail here.
  expect(searches.length).toBeLessThan('helen'.length)
  // Collects the searches that did not ask for the first page and expects none. The & keeps page=1
  // from matching page=10.
  expect(searches.filter((search) => !search.includes('page=1&'))).toEqual([])
  // Going back takes the search away and must restore the second page, not the first.
  await page.goBack()
  await expect(page.getByRole('button', { name: 'Go to page 2', exact: true })).toHaveAttribute(
    'aria-current',
    'page',
  )

  const age = page.getByRole('columnheader', { name: 'Age' })
  await age.getByRole('button').click()
  await expect(age).toHaveAttribute('aria-sort', 'ascending')
  // The first press sorted ascending; the second turns the order round, so the oldest patient
  // leads.
  await age.getByRole('button').click()
  await expect(names.first()).toHaveText(/^Alexandrina/)

  await page.getByRole('combobox', { name: 'Patients' }).click()
  await page.getByRole('option', { name: 'Unassigned' }).click()
  await expect(names.filter({ hasText: 'Ingrid Solberg' })).toBeVisible()

  // The address carries no order, so the descending age can only come from what was remembered.
  await page.goto('/patients')
  await expect(age).toHaveAttribute('aria-sort', 'descending')
  await signIn('clinician')
  await page.goto('/patients?scope=unassigned')
  // Another user in the same browser gets the order by patient name, not the one the owner chose.
  await expect(page.getByRole('columnheader', { name: 'Patient' })).toHaveAttribute('aria-sort', 'ascending')
  await expect(names.filter({ hasText: 'Aisha Rahman' })).toBeVisible()
})

test('whoever lets the browser show no small letters reads the whole date of each session', async ({
  page,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/patients/1')
  // Row 0 is the header, so nth(1) is the first session, and its first cell holds the date.
  const date = page.getByRole('main').getByRole('row').nth(1).getByRole('cell').first()
  await expect(date).toContainText(/\d{4}/)
  // Stands in for a browser setting of a minimum letter size: every element in the body gets 20px,
  // and !important outweighs the page's own sizes.
  await page.evaluate(() => {
    const styles = new CSSStyleSheet()
    styles.replaceSync('body * { font-size: 20px !important }')
    document.adoptedStyleSheets.push(styles)
  })
  // The width of the text that does not fit into the cell; above 0, part of the date would be
  // covered.
  const coveredWidth = () => date.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)
  await expect.poll(coveredWidth).toBe(0)
})

test('a patient is created, edited beside another window, and deleted', async ({
  page,
  context,
  signIn,
  log,
}) => {
  await signIn('owner')
  await page.goto('/patients')
  await page.getByRole('button', { name: 'New patient' }).click()
  const form = page.getByRole('dialog')
  // The blanks around the name must be trimmed; the message below quotes it without them.
  await form.getByRole('textbox', { name: 'First name' }).fill(' Zoë ')
  await form.getByRole('textbox', { name: 'Last name' }).fill('Ångström')
  await form.getByRole('button', { name: 'Save patient' }).click()
  await expect(page.getByText('"Zoë Ångström" was added')).toBeVisible()
  // Plain lower case has to find the name with its capital and its diaeresis.
  await page.getByPlaceholder('Search by name').fill('zoe')
  await page.getByRole('table').getByRole('link', { name: 'Zoë Ångström' }).click()
  await expect(page.getByRole('heading', { level: 1, name: 'Zoë Ångström' })).toBeVisible()

  // A second page in the same context shares the sign-in. It loads the record before the date of
  // birth is entered and so holds an older state.
  const older = await context.newPage()
  await older.goto(page.url())
  await expect(older.getByRole('heading', { level: 1, name: 'Zoë Ångström' })).toBeVisible()
  await page.getByRole('button', { name: 'Edit patient' }).click()
  // A leap day: read with a shift of one day, it would show as Feb 28 or Mar 1.
  await form.getByRole('textbox', { name: 'Date of birth' }).fill('02/29/1984')
  await form.getByRole('button', { name: 'Save changes' }).click()
  await expect(page.getByText(/DOB Feb 29, 1984/)).toBeVisible()
  // The event is sent by hand, as if the user had come back to this window, and must make it read
  // the record again.
  await older.evaluate(() => dispatchEvent(new Event('focus')))
  await expect(older.getByText(/DOB Feb 29, 1984/)).toBeVisible()

  await older.getByRole('button', { name: 'Edit patient' }).click()
  const olderForm = older.getByRole('dialog')
  // The form must start from the date saved in the other window. With an empty field, saving the
  // last name could wipe it, which the check after saving looks for.
  await expect(olderForm.getByRole('textbox', { name: 'Date of birth' })).toHaveValue('02/29/1984')
  await olderForm.getByRole('textbox', { name: 'Last name' }).fill('Lund')
  await olderForm.getByRole('button', { name: 'Save changes' }).click()
  await expect(older.getByRole('heading', { level: 1, name: 'Zoë Lund' })).toBeVisible()
  await expect(older.getByText(/DOB Feb 29, 1984/)).toBeVisible()

  // Taken before the deletion, because the page moves to the list afterwards.
  const address = new URL(older.url()).pathname
  await older.getByRole('button', { name: 'Delete patient' }).click()
  await olderForm.getByRole('button', { name: 'Delete patient' }).click()
  await expect(older.getByText('"Zoë Lund" was deleted')).toBeVisible()
  await expect(older).toHaveURL(/\/patients$/)
  await expect(older.getByRole('table').getByRole('link').first()).toBeVisible()
  const requests = await log('kind=request')
  // The API path ends like the page's path, so endsWith finds the requests for this record. The
  // last must be the DELETE: a read after it would ask for a patient who is gone.
  const last = requests.findLast(({ on }) => String(on).endsWith(address))
  expect(last?.['on']).toMatch(/^DELETE/)
})

test('the medical history is written down, corrected and struck out', async ({ page, signIn }) => {
  await signIn('owner')
  // The address asks for a tab called files and must lead to Patient data.
  await page.goto('/patients/5?tab=files')
  await expect(page.getByRole('tab', { name: 'Patient data' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByText('No allergies recorded')).toBeVisible()

  const add = page.getByRole('button', { name: 'Add allergy' })
  await add.click()
  // Matches whichever dialog is open, so the same constant serves for adding, editing and the
  // question before deletion.
  const form = page.getByRole('dialog')
  const substance = form.getByRole('textbox', { name: 'Substance' })
  // Three blanks count as an empty field, so the form must stay open with its message.
  await substance.fill('   ')
  await form.getByRole('textbox', { name: 'Reaction' }).fill('Rash + swelling > 2 h')
  await form.getByRole('button', { name: 'Save' }).click()
  await expect(substance).toHaveAccessibleDescription('This field is required.')
  await substance.fill(' Penicillin ')
  await form.getByRole('button', { name: 'Save' }).click()
  await expect(form).toBeHidden()
  await expect(add).toBeFocused()

  const entry = page.getByRole('listitem').filter({ hasText: 'Penicillin' })
  await expect(entry).toContainText('Rash + swelling > 2 h')
  await entry.getByRole('button', { name: 'Edit' }).click()
  await substance.fill('Amoxicillin')
  await form.getByRole('button', { name: 'Save' }).click()
  // A new locator is needed, since the entry no longer contains Penicillin and the old one would
  // find nothing.
  const corrected = page.getByRole('listitem').filter({ hasText: 'Amoxicillin' })
  await corrected.getByRole('button', { name: 'Delete' }).click()
  await expect(form).toContainText("Amoxicillin will be removed from this patient's history.")
  await form.getByRole('button', { name: 'Delete' }).click()
  await expect(page.getByText('No allergies recorded')).toBeVisible()

  await page.getByRole('button', { name: 'Add referral' }).click()
  await form.getByRole('textbox', { name: 'Specialty' }).fill('Cardiology')
  await form.getByRole('textbox', { name: 'Doctor' }).fill('Dr. Ito')
  await form.getByRole('textbox', { name: 'Date' }).fill('01/15/2099')
  await form.getByRole('button', { name: 'Save' }).click()
  // 01/15/2099 appears in the list as month and year.
  await expect(page.getByRole('listitem').filter({ hasText: 'Cardiology' })).toContainText('Jan 2099')
})

test('a long memory is printed whole', async ({ page, signIn, control }) => {
  await signIn('owner')
  await control({ set: { path: 'patients/1', value: { memory: 'Prefers mornings.\n'.repeat(40) } } })
  await page.goto('/patients/1?tab=patient-data')
  const memory = page.locator('[data-slot=memory-card]').getByText('Prefers mornings.')
  const hiddenHeight = () => memory.evaluate(({ scrollHeight, clientHeight }) => scrollHeight - clientHeight)
  // Proves that forty lines are more than the card shows on screen. Without this, the 0 expected
  // in print could come from a text that always fitted.
  await expect.poll(hiddenHeight).toBeGreaterThan(0)
  await page.emulateMedia({ media: 'print' })
  await expect.poll(hiddenHeight).toBe(0)
})

test('a saved memory shows at once, however long the record takes to come anew', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/patients/5?tab=patient-data')
  const memory = page.locator('[data-slot=memory-card]')
  await memory.getByRole('button', { name: 'Write it yourself' }).click()
  await memory.getByRole('textbox').fill('Prefers mornings')
  // Set after the page has loaded and the text is typed, so that only later reads of the record
  // are held. The two checks after saving run before the release, so the text cannot come from a
  // held answer.
  await control({ rule: { on: 'GET /api/patients/5', hold: true, skip: 1, times: 0 } })
  await memory.getByRole('button', { name: 'Save' }).click()
  await expect(memory.getByRole('textbox')).toBeHidden()
  await expect(memory).toContainText('Prefers mornings')
  await control({ release: {} })
})

test('who leaves the care team of a patient can no longer open them', async ({ page, signIn, log }) => {
  await signIn('clinician')
  await page.goto('/patients/4?tab=patient-data')
  await page.getByRole('button', { name: 'Leave care team' }).click()
  const question = page.getByRole('dialog')
  await expect(question).toContainText(
    "You won't be able to open Aisha Rahman unless a teammate adds you back.",
  )
  await question.getByRole('button', { name: 'Leave care team' }).click()
  await expect(page.getByText('You left the care team for Aisha Rahman.')).toBeVisible()
  await expect(page).toHaveURL(/\/patients$/)
  // The list is awaited first, because a count of 0 would also hold for a table that is still
  // empty.
  await expect(page.getByRole('main').getByRole('table').getByRole('link').first()).toBeVisible()
  await expect(page.getByRole('link', { name: 'Aisha Rahman' })).toHaveCount(0)

  await page.goto('/patients/4')
  await expect(page.getByText("You don't have access to this patient")).toBeVisible()
  await page.getByRole('link', { name: 'Back to patients' }).click()
  await expect(page.getByRole('main').getByRole('table').getByRole('link').first()).toBeVisible()
  const requests = await log('kind=request')
  // The whole log is searched: exactly one 403 means that the record was not asked for again right
  // after leaving, and that the refusal was not followed by another try.
  const refused = requests.filter(({ on, status }) => String(on).endsWith('/patients/4') && status === 403)
  expect(refused).toHaveLength(1)
})

test('Back leads past a page that no longer holds anybody', async ({ page, signIn }) => {
  await signIn('owner')
  for (const path of ['/patients?page=99', '/patients/1?tab=chats&chatsPage=99']) {
    await page.goto('/projects')
    await page.goto(path)
    // Row 1 is the first below the header, so a page 99 without entries must have given way to one
    // that has some.
    await expect(page.getByRole('main').getByRole('row').nth(1)).toBeVisible()
    // The corrected page has to replace the entry in the history. If it were added, Back would
    // land on page 99 and be sent forward again instead of reaching the projects.
    await page.goBack()
    await expect(page).toHaveURL(/\/projects$/)
  }
})

test('the sessions of a patient are narrowed down and go to the trash', async ({ page, signIn }) => {
  await signIn('owner')
  await page.goto('/patients/1')
  const rows = page.getByRole('tabpanel').getByRole('row')
  await page.getByRole('combobox', { name: 'Type' }).click()
  await page.getByRole('option', { name: 'Telehealth' }).click()
  await expect(rows.nth(1)).toContainText('Telehealth')
  await rows.nth(1).getByRole('button', { name: 'Move to trash' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Move to trash' }).click()
  // The only telehealth session is in the trash now, while the filter stays chosen and in the
  // address.
  await expect(page.getByText('No sessions match these filters')).toBeVisible()
  await expect(page).toHaveURL(/\/patients\/1\?/)
  await page.getByRole('button', { name: 'Clear filters' }).click()
  await rows.nth(1).getByRole('link', { name: 'Open note' }).click()
  await expect(page).toHaveURL(/\/visits\/\d+$/)
  await page.goBack()
  // Back from the note leads to the address without a query, so clearing the filters also cleared
  // it there.
  await expect(page).toHaveURL(/\/patients\/1$/)
})

test('on a small screen and beside the assistant, chosen filters are read whole and no column is cut off', async ({
  page,
  signIn,
}) => {
  await signIn('owner')
  // Counts the visible filter labels and table containers whose content is wider than their box.
  const cutOff = () =>
    page
      .locator('main :is([data-slot=select-trigger] .truncate, [data-slot=table-container]):visible')
      .evaluateAll((all) => all.filter(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth).length)

  await page.setViewportSize({ width: 1024, height: 700 })
  await page.goto('/patients?lastSession=last-12-months&sessions=more-than-ten&scope=mine')
  // Waiting for a row keeps the count from being taken on a page without a table, where it would
  // be 0 anyway.
  await expect(page.getByRole('table').getByRole('link', { name: 'Helen Marsh' })).toBeVisible()
  await expect.poll(cutOff).toBe(0)
  await page.setViewportSize({ width: 1280, height: 700 })
  await page.getByRole('button', { name: 'Ask Halvend' }).click()
  // The open assistant takes width from the table, which gives up this column instead of being cut
  // off.
  await expect(page.getByRole('columnheader', { name: 'Created by' })).toBeHidden()
  await expect.poll(cutOff).toBe(0)

  await page.getByRole('table').getByRole('link', { name: 'Helen Marsh' }).click()
  // A ratio of 1 asks for the whole link inside the viewport, not just an edge of it.
  await expect(page.getByRole('link', { name: 'Open note' }).first()).toBeInViewport({ ratio: 1 })
  await expect.poll(cutOff).toBe(0)
  await page.setViewportSize({ width: 1024, height: 700 })
  await expect.poll(cutOff).toBe(0)

  await page.setViewportSize({ width: 375, height: 700 })
  await page.goto('/patients/1?tab=chats')
  const title = page.getByRole('cell').getByText('Readings and dizziness')
  await expect.poll(() => title.evaluate((cell) => cell.scrollWidth - cell.clientWidth)).toBe(0)
})

test('sorting by keyboard keeps the list and the focus, with a slow answer and without one', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/patients')
  const names = page.getByRole('main').getByRole('table').getByRole('link')
  const age = page.getByRole('columnheader', { name: 'Age' })
  await age.getByRole('button').focus()
  // While the answer is held, the header must already show the new order, the twenty old rows must
  // stay, and the button must keep the focus.
  await control({ rule: { on: 'GET /api/patients', hold: true } })
  await page.keyboard.press('Enter')
  await expect(age).toHaveAttribute('aria-sort', 'ascending')
  await expect(names).toHaveCount(20)
  await expect(age.getByRole('button')).toBeFocused()

  // One call lets the held answer go and puts the refusal in place, so the next press is sure to
  // meet a 403.
  await control({ release: {} }, { rule: { on: 'GET /api/patients', status: 403, times: 0 } })
  await page.keyboard.press('Enter')
  await expect(page.getByRole('alert')).toContainText("We couldn't load what you asked for")
  await expect(names).toHaveCount(20)
  // The refusal has to be lifted before Try again, which then fetches the descending order asked
  // for by the second press.
  await control({ release: {} })
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(names.first()).toHaveText(/^Alexandrina/)
  await expect(page.getByRole('alert')).toHaveCount(0)
})
