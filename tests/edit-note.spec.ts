/*
 * Edits notes the way clinicians do, and checks that no word is lost and that the view, the cursor
 * and the focus stay where they belong. One group of tests reloads, goes offline, holds requests
 * or writes from a second tab or device. Another measures positions on the screen before and after
 * a step. The last ones ask the AI for edits and watch where typed words go. Most start with
 * `editNote`, whose locator for the plan stays usable after the page is loaded again.
 */
import type { Browser, Locator, Page } from '@playwright/test'
import { expect, prepareDevice, test } from './fixtures.ts'

/**
 * With `exact`, a short name such as "Done" does not also match a button whose longer name
 * contains it.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

/** Visit 123 has one note, laid out by a template. */
async function editNote(page: Page) {
  // Loads the page even when the visit is already open, so a second call also works as a reload.
  await page.goto('/visits/123')
  await page
    .getByRole('tabpanel', { name: 'Notes' })
    .getByRole('button', { name: 'Edit', exact: true })
    .click()
  return page.getByRole('textbox', { name: 'Plan' })
}

const NOTHING_NEW = { hasNews: false, asksForNotifications: false, explainsTabSharing: false }

test.beforeEach(({ signIn }) => signIn('owner'))

test('words typed just before a reload are there after it', async ({ page }) => {
  const plan = await editNote(page)
  // Should the page ask whether to leave, the answer is yes. Unanswered, the question would hold
  // up the reload.
  page.on('dialog', (dialog) => void dialog.accept())
  // The reload follows at once, without waiting for a notice that the words are saved.
  await plan.pressSequentially('Came alone. ')
  await page.reload()
  await expect(page.getByText('Came alone. ')).toBeVisible()
})

test('on a phone, an edit of the last lines ends where they are read', async ({ page }) => {
  await page.setViewportSize({ width: 375, height: 667 })
  const plan = await editNote(page)
  // The cursor goes to the very end, so the words stand in the last line and have to be in sight
  // once the edit is done.
  await plan.press('Control+End')
  await plan.pressSequentially('Came alone.')
  await press(page, 'Done')
  const notes = page.getByRole('tabpanel', { name: 'Notes' })
  await expect(notes.getByRole('button', { name: 'Edit', exact: true })).toBeFocused()
  await expect(page.getByText('Came alone.')).toBeInViewport()
})

/** What each revision of the plan began with, from the first on. */
async function historyOfPlan(page: Page) {
  // Read from the state of the local server, not from the page, so it shows what was really stored
  // and in which order.
  const answer = await page.request.get('/__local/state/note_revisions')
  const revisions: { sections: { id: number; content: string }[] | null }[] = await answer.json()
  // A revision without sections adds nothing, instead of breaking the list.
  const plans = revisions.flatMap(({ sections }) => (sections ?? []).filter(({ id }) => id === 123_104))
  // The first sentence is enough to tell revisions apart: "Left early. Came alone. …" becomes
  // "Left early".
  return plans.map(({ content }) => content.split('. ', 1)[0])
}

test('a save that hangs while the page is reloaded takes no word, and none of later ones when it arrives', async ({
  page,
  control,
}) => {
  const plan = await editNote(page)
  page.on('dialog', (dialog) => void dialog.accept())
  // Set before the first word, so that the save of it is already held back.
  await control({ rule: { on: 'PUT /api/visits/123/notes/*', hold: true } })
  await plan.press('Control+Home')
  await plan.pressSequentially('Came alone. ')
  // This is the reload of the test's name: it opens the visit again while the save still hangs.
  await editNote(page)
  // The server has not answered the save, yet the words must be back in the field.
  await expect(plan).toHaveValue(/^Came alone\. /)
  await plan.press('Control+Home')
  await plan.pressSequentially('Left early. ')
  await press(page, 'Done')
  await expect(page.getByText('Left early. Came alone. ')).toBeVisible()

  await page.reload()
  // Released after the second reload, so the old save arrives when newer words exist.
  await control({ release: {} })
  // The held text has "Came alone" in front, the newer one "Left early". The old save may come in
  // between, but the newer text has to follow it again as the last revision.
  const late = ['Left early', 'Came alone', 'Left early']
  await expect.poll(async () => (await historyOfPlan(page)).slice(-3)).toEqual(late)
})

test('without a connection the clinician writes on, and all of it is saved later', async ({
  page,
  context,
}) => {
  const plan = await editNote(page)
  await context.setOffline(true)
  await plan.pressSequentially('Came alone. ')
  await expect(page.getByText('Not synced yet, will save once the connection is back')).toBeVisible()
  // Written after the notice has appeared, so the field has to take words while the page knows it
  // is offline.
  await plan.pressSequentially('Left early. ')
  await context.setOffline(false)
  await expect(page.getByText('All changes saved')).toBeVisible()
  await press(page, 'Done')
  // Loads the note anew, so that the words are not just what the open editor still held.
  await page.reload()
  await expect(page.getByText('Came alone. Left early. ')).toBeVisible()
})

async function openOtherDevice(page: Page, browser: Browser) {
  // A page from `browser` gets a context of its own, with separate cookies and storage, and so
  // acts as another device. A page from `context` would be a second tab of the same one. It is
  // given the origin, as `editNote` opens a relative address.
  const elsewhere = await browser.newPage({ baseURL: new URL(page.url()).origin })
  await prepareDevice(elsewhere.context(), NOTHING_NEW)
  return elsewhere
}

test('an edit that stood open keeps what another device wrote, and its words when the note is deleted there', async ({
  page,
  browser,
  signIn,
}) => {
  // Installed before the note is opened, so that the timers of the page can be moved on later.
  await page.clock.install()
  const plan = await editNote(page)
  const elsewhere = await openOtherDevice(page, browser)
  await signIn('owner', elsewhere)
  const planElsewhere = await editNote(elsewhere)
  // The other device writes at the end and this one at the beginning, so both texts can be kept
  // without a clash.
  await planElsewhere.press('Control+End')
  await planElsewhere.pressSequentially('\nAllergic to latex')
  await press(elsewhere, 'Done')
  await expect(elsewhere.getByText('Changes saved successfully')).toBeVisible()

  // Five minutes pass for the page at once. The field has stood open meanwhile, without a word
  // typed here.
  await page.clock.fastForward('05:00')
  await plan.press('Control+Home')
  await plan.pressSequentially('Came alone. ')
  await expect(page.getByText('All changes saved')).toBeVisible()
  // `[^]*` matches line breaks, too, which a dot would not. Both additions have to frame the old
  // text.
  await expect(plan).toHaveValue(/^Came alone\. [^]*\nAllergic to latex$/)
  await elsewhere.reload()
  await expect(elsewhere.getByText('Came alone. ')).toBeVisible()
  await expect(elsewhere.getByText('Allergic to latex')).toBeVisible()

  // Offline before the deletion, so this page cannot hear of it while the next words are written.
  await page.context().setOffline(true)
  await press(elsewhere, 'More note actions')
  await elsewhere.getByRole('menuitem', { name: 'Delete' }).click()
  await press(elsewhere, 'Delete note')
  await plan.pressSequentially('Left early. ')
  await page.context().setOffline(false)
  await page.clock.fastForward('05:00')
  const told = page.getByRole('alert', { name: 'This note was deleted in another window' })
  // The alert has to hold the saved words as well as those typed after the deletion, since the
  // note itself is gone.
  await expect(told.getByText('Came alone. Left early. ')).toBeVisible()
  await press(page, 'Close')
  await expect(told).toBeHidden()
})

test('what is saved in one tab stands in the others before somebody writes there', async ({
  page,
  context,
}) => {
  const plan = await editNote(page)
  // A page of the same context shares its storage and sign-in, as a second tab does.
  const planBeside = await editNote(await context.newPage())
  await plan.press('Control+End')
  await plan.pressSequentially('\nAllergic to latex')
  await expect(planBeside).toHaveValue(/\nAllergic to latex$/)
})

test('preparation notes hold what two devices wrote, also when one of them was offline', async ({
  page,
  browser,
  signIn,
}) => {
  const openNotes = async (on: Page) => {
    await on.goto('/visits/101/session')
    return on.getByRole('textbox', { name: 'Pre-session notes' })
  }
  await page.clock.install()
  const notes = await openNotes(page)
  await expect(notes).toHaveValue(/^Lisinopril/)
  const elsewhere = await openOtherDevice(page, browser)
  await signIn('owner', elsewhere)
  const notesElsewhere = await openNotes(elsewhere)

  // From here on neither side sees what the other writes until the connection is back.
  await page.context().setOffline(true)
  await notes.press('Control+Home')
  await notes.pressSequentially('Bring the cuff.\n')
  await notesElsewhere.press('Control+End')
  await notesElsewhere.pressSequentially('\nAllergic to latex')
  await expect(elsewhere.getByText('Auto-saved')).toBeVisible()
  await page.context().setOffline(false)
  // Moves the timers of the page on by five minutes, so that the test need not sit through a wait
  // before the next save.
  await page.clock.fastForward('05:00')
  await expect(page.getByText('Auto-saved')).toBeVisible()
  await expect(notes).toHaveValue(/^Bring the cuff\.\n[^]*\nAllergic to latex$/)
  // Opened anew, the other device has to show the joined text, too, not just the one that was
  // offline.
  await openNotes(elsewhere)
  await expect(notesElsewhere).toHaveValue(/^Bring the cuff\.\n[^]*\nAllergic to latex$/)
})

test('the line that is typed stays above the field for the assistant', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 600 })
  // The free height between the lower edge of the line and the upper edge of the field. With the
  // field at 500 and a line at 400 that is 24 high, it is 76. Zero or less means that they touch
  // or overlap.
  const room = async (lastLine: Locator) => {
    const line = await lastLine.boundingBox()
    const field = await page.getByRole('textbox', { name: 'Edit the note with AI' }).boundingBox()
    return (field?.y ?? 0) - (line?.y ?? 0) - (line?.height ?? 0)
  }
  await editNote(page)
  const subjective = page.getByRole('textbox', { name: 'Subjective' })
  await subjective.press('Control+End')
  await expect.poll(() => room(subjective)).toBeGreaterThan(0)

  await page.goto('/visits/120')
  await page
    .getByRole('tabpanel', { name: 'Notes' })
    .getByRole('button', { name: 'Edit', exact: true })
    .click()
  const note = page.getByRole('textbox', { name: 'Edit your tailored note here' })
  await note.press('Control+End')
  // Typed through the keyboard at the cursor, so the new words can then be found by their text and
  // measured on their own.
  await page.keyboard.type(' Came alone.')
  await expect.poll(() => room(note.getByText('Came alone.'))).toBeGreaterThan(0)
})

test('what is read in the middle of a note stays in sight when an edit begins, and when it ends', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1280, height: 500 })
  await page.goto('/visits/123')
  const notes = page.getByRole('tabpanel', { name: 'Notes' })
  const edit = notes.getByRole('button', { name: 'Edit', exact: true })
  const heading = notes.getByRole('heading', { name: 'Assessment' })
  await heading.scrollIntoViewIfNeeded()
  // `click()` would scroll first.
  const pressInPlace = async (button: Locator) => {
    // 10 pixels in from the corner is a point on the button itself.
    const { x = 0, y = 0 } = (await button.boundingBox()) ?? {}
    await page.mouse.click(x + 10, y + 10)
  }
  // Rounded to whole pixels, so that fractions in the layout do not count.
  const position = async () => Math.round((await heading.boundingBox())?.y ?? 0)
  const before = await position()
  await pressInPlace(edit)
  await expect(page.getByRole('textbox', { name: 'Subjective' })).toBeFocused()
  // The editor may lay the text out a little differently, so up to 49 pixels in either direction
  // are allowed.
  expect(Math.abs((await position()) - before)).toBeLessThan(50)
  await pressInPlace(page.getByRole('button', { name: 'Done', exact: true }))
  await expect(edit).toBeFocused()
  expect(Math.abs((await position()) - before)).toBeLessThan(50)
})

test('the note stays where it is read while the keyboard goes through the bar above it', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 600 })
  await page.goto('/visits/123')
  const heading = page.getByRole('heading', { name: 'Assessment' })
  await heading.scrollIntoViewIfNeeded()
  const position = async () => (await heading.boundingBox())?.y
  const before = await position()
  // Shift moves neither the focus nor the text. It makes the keyboard the last thing used before
  // the tab is focused by script.
  await page.keyboard.press('Shift')
  await page.getByRole('tab', { name: 'SOAP' }).focus()
  await page.keyboard.press('Tab')
  const notes = page.getByRole('tabpanel', { name: 'Notes' })
  await expect(notes.getByRole('button', { name: 'Edit', exact: true })).toBeFocused()
  // Compared exactly: nothing is laid out anew here, so the heading must not move at all.
  expect(await position()).toBe(before)
})

test('a transcript stays where it is read while the keyboard goes through the bar above it', async ({
  page,
}) => {
  await page.goto('/visits/130')
  await page.getByRole('tab', { name: 'Full transcript' }).click()
  const transcript = page.getByRole('tabpanel', { name: 'Full transcript' })
  await transcript.getByRole('button', { name: 'Search' }).focus()
  const main = page.getByRole('main')
  // Scrolled after the focus is set, since focusing could scroll as well. The focus is now in the
  // bar while the reader is 1,500 pixels down.
  await main.evaluate((area) => area.scrollTo(0, 1_500))
  await page.keyboard.press('Tab')
  await expect(transcript.getByRole('button', { name: 'Copy' })).toBeFocused()
  expect(await main.evaluate((area) => area.scrollTop)).toBe(1_500)
})

test('a press into the last line in sight lands there, though it fades away above the field for the assistant', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1280, height: 500 })
  await editNote(page)
  const subjective = page.getByRole('textbox', { name: 'Subjective' })
  await expect(subjective).toBeFocused()
  const { x = 0, y = 0 } =
    (await page.getByRole('textbox', { name: 'Edit the note with AI' }).boundingBox()) ?? {}
  // 25 pixels above the upper edge of the field, which is within the strip where the text fades.
  await page.mouse.click(x + 50, y - 25)
  // 0 would be the very beginning of the text, so a greater value shows that the press has moved
  // the cursor.
  expect(await subjective.evaluate((field: HTMLTextAreaElement) => field.selectionStart)).toBeGreaterThan(0)
})

test('the cursor lands where the text is pressed, also below an empty box for an instruction', async ({
  page,
}) => {
  const plan = await editNote(page)
  await page.getByRole('textbox', { name: 'Assessment' }).press('Control+k')
  const box = page.getByRole('dialog', { name: 'Annotation' })
  await expect(box).toBeVisible()
  // The position is measured after this, as `hover` may scroll the plan into view first.
  await plan.hover({ position: { x: 20, y: 12 } })
  const { x = 0, y = 0 } = (await plan.boundingBox()) ?? {}
  // Pressed and released in separate steps, because the box goes away in between or after, and a
  // shifting layout must not carry the cursor elsewhere.
  await page.mouse.down()
  await page.mouse.move(x + 21, y + 12) // no hand is quite still
  await page.mouse.up()
  await expect(box).toBeHidden()
  // Counts the lines up to the cursor: in "a\nb", offset 1 gives 1 and offset 3 gives 2. Anything
  // but a text area gives `false`, which fails the check for the first line.
  const cursorIn = (field: HTMLElement) =>
    field instanceof HTMLTextAreaElement && field.value.slice(0, field.selectionEnd).split('\n').length
  expect(await plan.evaluate(cursorIn)).toBe(1)
})

test('the words after an instruction go where somebody writes by then, not into the note', async ({
  page,
  control,
}) => {
  await page.goto('/visits/120')
  await page
    .getByRole('tabpanel', { name: 'Notes' })
    .getByRole('button', { name: 'Edit', exact: true })
    .click()
  const instruction = page.getByRole('textbox', { name: 'Edit the note with AI' })
  const noEdits = page.getByText('No edits were proposed')
  await instruction.fill('Remove the weather')
  await page.keyboard.press('Enter')
  await expect(noEdits).toBeVisible()
  // `keyboard.type` writes to whatever has the focus, unlike `fill`, so it shows where the words
  // of a person would go.
  await page.keyboard.type('Add a call on Monday')
  await expect(instruction).toHaveValue('Add a call on Monday')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('button', { name: 'Reject all' })).toBeVisible()
  await page.keyboard.type(' and a letter')
  // The words typed while proposals are open must not have opened the field for changing a
  // proposal.
  await expect(page.getByRole('textbox', { name: 'Adjust the proposed text' })).toHaveCount(0)
  await press(page, 'Reject all')
  await page.keyboard.type('Remove the rain')
  await expect(instruction).toHaveValue('Remove the rain')

  // The answer is held back until the focus is in the chat, as it would otherwise come at an
  // unknown moment.
  await control({ rule: { on: 'POST /api/visits/*/notes/*/edits', hold: true } })
  await page.keyboard.press('Enter')
  await press(page, 'Ask Halvend')
  const chat = page.getByRole('complementary', { name: 'Assistant' }).getByRole('textbox')
  await expect(chat).toBeFocused()
  await page.keyboard.type('Which dose')
  await control({ release: {} })
  await expect(noEdits).toBeVisible()
  // The sentence is typed in two halves around the arrival of the answer. If the answer took the
  // focus, the second half would be missing from the chat.
  await page.keyboard.type(' is usual?')
  await expect(chat).toHaveText('Which dose is usual?')
})

test('edits by the AI are asked for, decided on, and taken back from the history', async ({ page }) => {
  const plan = await editNote(page)
  // Kept to compare with after the restore.
  const before = await plan.inputValue()
  await plan.press('Control+k')
  await page.keyboard.type('Add a call on Monday')
  await page.keyboard.press('Enter')
  await expect(page.getByText('1 proposed edit')).toBeVisible()
  await press(page, 'Accept all')
  await expect(page.getByText('All changes saved')).toBeVisible()
  await expect(plan).toHaveValue(/call on Monday/i)
  await press(page, 'Done')

  await press(page, 'More note actions')
  await page.getByRole('menuitem', { name: 'History' }).click()
  await expect(page.getByText('“Add a call on Monday”')).toBeVisible()
  // The last button of the list is taken, and what it restores has to be the text from before the
  // edit.
  await page.getByRole('button', { name: 'Restore' }).last().click()
  await expect(page.getByText('Revision restored')).toBeVisible()
  await expect(page.getByText(/call on Monday/i)).toBeHidden()
  // The first line is enough to recognise the old text, and searching for it avoids having to
  // match line breaks.
  await expect(page.getByText(before.split('\n')[0] ?? '')).toBeVisible()
})
