/*
 * Takes the page of a visit through what happens to its note: writing, editing, copying, export,
 * printing, translation and deletion, and also covers the clinician's own notes, the transcript
 * and the view of a colleague. The owner is signed in before each test; a test then shapes its
 * records through `control`, mostly before it opens the page. `noteOf` finds the note to
 * overwrite, while `exportedText` and `linesOf` turn a PDF into lines that can be compared. Held
 * and silent rules keep a passing state on the page until it has been checked.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { readDocument } from '../local/scripts/read-document.ts'
import { expect, test } from './fixtures.ts'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

/** The buttons of the note itself; the title above has an "Edit" of its own. */
const noteBar = (page: Page) => page.getByRole('tabpanel', { name: 'Notes' })

test.use({ permissions: ['clipboard-read', 'clipboard-write'] })
test.beforeEach(async ({ control, signIn }) => {
  await control({ set: { path: 'settings', value: { pace_ms: 5 } } })
  await signIn('owner')
})

test('a finished visit opens on its note while it is written; it is edited, reloaded, copied and exported', async ({
  page,
  control,
}) => {
  // The stream stays without text until the release below, so the placeholder for the title can be
  // seen.
  await control({ rule: { on: 'POST /api/visits/*/notes/stream', script: 'silent' } })
  await page.goto('/visits/112')
  const note = page.getByRole('tabpanel', { name: 'Enhanced' })
  await expect(page.getByRole('heading', { name: 'Generating title…' })).toBeVisible()
  await control({ release: {} })
  await expect(note.getByText('Reason for visit')).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Blood pressure follow-up' })).toBeVisible()

  await noteBar(page).getByRole('button', { name: 'Edit', exact: true }).click()
  await note.getByRole('textbox').getByText('Return visit in two weeks.').click()
  // The click puts the caret somewhere within the sentence; the new words belong after it.
  await page.keyboard.press('End')
  await page.keyboard.type(' Seen with her daughter.')
  // Reloading before this message could lose the words just typed.
  await expect(page.getByText('All changes saved')).toBeVisible()
  await page.reload()
  await expect(note.getByText('Seen with her daughter.')).toBeVisible()

  await press(page, 'Copy')
  await expect(page.getByText('Note copied to clipboard')).toBeVisible()
  const copied = await page.evaluate(() => navigator.clipboard.readText())
  expect(copied).toContain('Seen with her daughter.')
  // The copy is plain text and begins with the first heading on a line of its own.
  expect(copied).toMatch(/^Reason for visit\n/)

  await press(page, 'More note actions')
  const text = await exportedText(page, () => page.getByRole('menuitem', { name: 'PDF' }).click())
  expect(text).toContain('Seen with her daughter.')

  await press(page, 'New note')
  // The letters have to find the entry by its title, although its accessible name begins with
  // "Add".
  await page.keyboard.type('ref')
  await expect(page.getByRole('menuitem', { name: 'Add Referral letter' })).toBeFocused()
})

test('a record that is taken up again before its note is there is not deleted with what is added to it', async ({
  page,
  control,
}) => {
  await control({ rule: { on: 'POST /api/visits/*/notes/stream', script: 'silent' } })
  await page.goto('/visits/112')
  // Recording goes on while the note is still being written, so the note arrives when the page of
  // the visit has been left.
  await press(page, 'Resume recording')
  await expect(page).toHaveURL(/session$/)
  await control({ release: {} })
  const notes = async () => (await page.request.get('/__local/state/notes')).text()
  // The comma ends the number, so a visit such as 1120 would not match.
  await expect.poll(notes).toContain('"visit_id":112,')
  await press(page, 'End session')
  // Waited for first: a button that is not drawn yet counts as hidden, so the next check alone
  // would pass too early.
  await expect(page.getByRole('button', { name: 'Keep recording' })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Discard session' })).toBeHidden()
})

test('the tab of the note that is read stays in sight beside its buttons, until somebody looks for another one', async ({
  page,
  control,
}) => {
  const template_name = 'Riverside follow-up for several conditions'
  await control({ set: { path: 'notes/1102', value: { template_name } } })
  await page.setViewportSize({ width: 800, height: 720 })
  await page.goto('/visits/110')
  await expect(page.getByRole('button', { name: 'More note actions' })).toBeVisible()
  const chosen = page.getByRole('tab', { name: 'Riverside follow-up', exact: true })
  await expect(chosen).toBeInViewport({ ratio: 0.9 })

  const own = page.getByRole('tab', { name: 'Your notes' })
  await own.scrollIntoViewIfNeeded()
  // The width changes after somebody has scrolled to another tab. The row must not jump back to
  // the chosen one because of it.
  await page.setViewportSize({ width: 780, height: 720 })
  // The second callback comes after a frame has been drawn at the new width, so a wrong jump would
  // have happened by then.
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))))
  await expect(own).toBeInViewport({ ratio: 0.9 })
})

test('the note that is read stays in front when a colleague adds one', async ({ page, control }) => {
  await page.goto('/visits/126')
  const read = page.getByRole('tab', { name: 'DAP' })
  await expect(read).toHaveAttribute('aria-selected', 'true')
  // The colleague's note is a copy of an existing one with a new id, written straight into the
  // server's state.
  const note: object = await (await page.request.get('/__local/state/notes/1251')).json()
  await control({ set: { path: 'notes/1269', value: { ...note, id: 1269, visit_id: 126 } } })
  // Coming back to a window makes the page ask the server again, and the event stands for that
  // return.
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  // The new tab has to be there before the selection is checked again, or the check would prove
  // nothing.
  await expect(page.getByRole('tab', { name: 'Enhanced' })).toBeVisible()
  await expect(read).toHaveAttribute('aria-selected', 'true')
})

test('a page is printed whole, however long it is', async ({ page }) => {
  await page.goto('/visits/130')
  await page.getByRole('tab', { name: 'Full transcript' }).click()
  const main = page.getByRole('main')
  // What a scrolling area hides, in pixels. Paper cannot scroll, so it has to be 0 in print; the
  // first check makes sure that there was much to hide.
  const hiddenHeight = () => main.evaluate(({ scrollHeight, clientHeight }) => scrollHeight - clientHeight)
  await expect.poll(hiddenHeight).toBeGreaterThan(5_000)
  await page.emulateMedia({ media: 'print' })
  await expect.poll(hiddenHeight).toBe(0)
  await expect(page.getByRole('navigation').first()).toBeHidden()
  await expect(main.getByRole('button', { name: 'Back' })).toBeHidden()
  // Paper stays white even when the page is in its dark colours.
  await page.evaluate(() => document.documentElement.classList.add('dark'))
  await expect(page.locator('body')).toHaveCSS('background-color', 'rgb(255, 255, 255)')
  // Upright paper is as narrow as a phone.
  await page.setViewportSize({ width: 700, height: 900 })
  await expect.poll(async () => (await main.boundingBox())?.y).toBe(0)
  // The page may hold more than one such time, so only the visible one is read. The locator is
  // evaluated anew at each use and serves the session page below as well.
  const start = page.locator('header time').filter({ visible: true })
  await expect(start).toHaveText(/, \d{4}, /)
  await page.getByRole('tab', { name: 'Notes', exact: true }).click()
  await expect(page.getByRole('textbox', { name: 'Edit the note with AI' })).toBeHidden()
  await page.goto('/visits/102/session')
  await expect(start).toHaveText(/, \d{4}, /)
})

test('a printed edit ends with the last line of the note, without an empty sheet', async ({ page }) => {
  await page.goto('/visits/123')
  await noteBar(page).getByRole('button', { name: 'Edit', exact: true }).click()
  const plan = page.getByRole('textbox', { name: 'Plan' })
  await expect(plan).toBeVisible()
  await page.emulateMedia({ media: 'print' })
  // The distance from the end of the field to the end of the document. Anything much larger than a
  // few pixels could open another sheet.
  const roomBelow = () =>
    plan.evaluate(
      (field) =>
        document.documentElement.getBoundingClientRect().bottom - field.getBoundingClientRect().bottom,
    )
  await expect.poll(roomBelow).toBeLessThan(10)
})

test('no figure of a wide table is torn on paper, or left out', async ({ page, control }) => {
  // A note without a body is made of sections, which is the form this test writes.
  const noteId = await noteOf(page, 123, (body) => body === null)
  // Fourteen numbers of six digits, 104000 to 104013, are different from each other, so each can
  // be looked up by its exact text.
  const figures = Array.from({ length: 14 }, (_, index) => `${104_000 + index}`)
  const row = (cells: readonly string[]) => `| ${cells.join(' | ')} |`
  // The row of dashes between head and figures is what makes these lines a Markdown table.
  const content = [row(figures.map(() => 'PLT')), row(figures.map(() => '-')), row(figures)].join('\n')
  const sections = [{ id: 1, name: 'Findings', content, sort_order: 1 }]
  await control({ set: { path: `notes/${noteId}`, value: { sections } } })
  await page.setViewportSize({ width: 700, height: 900 })
  await page.emulateMedia({ media: 'print' })
  await page.goto('/visits/123')
  for (const figure of figures) {
    const printed = page.getByText(figure, { exact: true }).filter({ visible: true })
    await expect(printed).toBeInViewport({ ratio: 1 })
    // A figure in one piece has one line; a broken one would have two or more.
    await expect.poll(() => printed.evaluate(linesIn)).toBe(1)
  }
})

test('the fields of a long note stand ready out of sight: not printed, typed in at once, and the text is the last one each time', async ({
  page,
  control,
}) => {
  const noteId = await noteOf(page, 123, (body) => body === null)
  const content = 'Sleeps better since the new tablet.\n'.repeat(100)
  const sections = ['Complaint', 'Plan'].map((name, at) => ({ id: at + 1, name, content, sort_order: at }))
  await control({ set: { path: `notes/${noteId}`, value: { sections } } })
  await page.goto('/visits/123')
  const edit = noteBar(page).getByRole('button', { name: 'Edit', exact: true })
  // The fields are in the document before anybody edits, so they can be counted while they are
  // hidden.
  const fields = page.locator('textarea[data-section-id]')
  await expect(fields).toHaveCount(2)
  const complaint = page.getByRole('textbox', { name: 'Complaint' })
  // The screen comes last, so the editing below does not take place in print.
  for (const media of ['print', 'screen'] as const) {
    await page.emulateMedia({ media })
    await expect(complaint).toBeHidden()
    await expect(fields.first()).toBeHidden()
  }

  // The caret stands at the start of the field, so the second text lands before the first. A field
  // that had kept its old content would lose "Came alone." in the second round.
  for (const typed of ['Came alone. ', 'Left early. ']) {
    await edit.click()
    await expect(complaint).toBeFocused()
    await page.keyboard.type(typed)
    await press(page, 'Done')
    await expect(page.getByRole('paragraph').filter({ hasText: typed })).toBeVisible()
    await expect(complaint).toBeHidden()
  }
  await edit.click()
  await expect(complaint).toHaveValue(/^Left early\. Came alone\. Sleeps better/)
})

test('a note whose text ends too early can be written again', async ({ page, control }) => {
  // The answer succeeds as far as its status tells, but the stream stops after one piece, within
  // an open paragraph and without a closing message. The page has to notice this from the content.
  const cutOff = {
    status: 200,
    headers: { 'Content-Type': 'text/event-stream' },
    body: 'data: {"token":"<p>Seen"}\n\n',
  }
  await control({ rule: { on: 'POST /api/visits/*/notes/stream', ...cutOff } })
  await page.goto('/visits/112')
  await expect(page.getByText('The connection to our server closed before your note was ready')).toBeVisible()
  // The rule is used up by now, so this attempt gets a whole note.
  await press(page, 'Retry')
  await expect(noteBar(page).getByRole('button', { name: 'Edit', exact: true })).toBeVisible()
})

test('words that are not saved yet hold the clinician back, and come along when asked', async ({
  page,
  control,
}) => {
  await page.goto('/visits/123')
  const other = page.getByRole('tab', { name: 'Your notes' })
  const question = page.getByRole('dialog', { name: 'Unsaved changes' })
  await noteBar(page).getByRole('button', { name: 'Edit', exact: true }).click()
  // Holds the saving of notes at both addresses, so the words stay unsaved while the question is
  // tried.
  await control({ rule: { on: 'PUT /api/notes/**', hold: true, times: 0 } })
  await control({ rule: { on: 'PUT /api/visits/*/notes/**', hold: true, times: 0 } })
  // Nothing is clicked before, because "Edit" has already put the caret into the first field.
  await page.keyboard.type('Came alone. ')

  await page.getByRole('link', { name: 'Calendar' }).click()
  // Closing the question means staying: neither the page nor the words may be lost.
  await question.getByRole('button', { name: 'Close' }).click()
  await expect(page).toHaveURL(/visits\/123$/)

  await other.click()
  await question.getByRole('button', { name: 'Save and leave' }).click()
  // The question stays open as long as the saving is held, and the tab changes only after it.
  await control({ release: {} })
  await expect(question).toBeHidden()
  await expect(other).toHaveAttribute('aria-selected', 'true')
  await page.getByRole('tab', { name: 'SOAP' }).click()
  await expect(page.getByText('Came alone. ')).toBeVisible()
})

test("the clinician's own notes are not dropped with their tab", async ({ page }) => {
  await page.goto('/visits/123')
  const own = page.getByRole('tab', { name: 'Your notes' })
  await own.click()
  await press(page, 'Add notes')
  await page.getByRole('textbox', { name: 'Your notes' }).pressSequentially('Ask about sleep.')
  await page.getByRole('tab', { name: 'SOAP' }).click()
  const question = page.getByRole('dialog', { name: 'Unsaved changes' })
  await expect(question).toContainText('it will be lost')
  await question.getByRole('button', { name: 'Save and leave' }).click()
  // Waits until the other tab has taken over, so the text found afterwards comes from opening the
  // own notes again.
  await expect(page.getByText('Ask about sleep.')).toBeHidden()
  await own.click()
  await expect(page.getByText('Ask about sleep.')).toBeVisible()
})

test("the clinician's own notes go on from what another window has saved", async ({ page, control }) => {
  await page.goto('/visits/123')
  await page.getByRole('tab', { name: 'Your notes' }).click()
  const addNotes = page.getByRole('button', { name: 'Add notes' })
  await expect(addNotes).toBeVisible()
  // Changed after the page was loaded, so the editor has to start from the server's text and not
  // from the empty one the page knows.
  await control({ set: { path: 'visits/123', value: { personal_notes: '<p>Ask about sleep.</p>' } } })
  await addNotes.click()
  const notes = page.getByRole('textbox', { name: 'Your notes' })
  await expect(notes).toHaveText('Ask about sleep.')

  await notes.fill('Sleeps badly.')
  // This change arrives during the edit, so saving must not overwrite it. The first attempt puts
  // both texts into the editor and says so; only the second one stores them.
  await control({ set: { path: 'visits/123', value: { personal_notes: '<p>Ask about coffee.</p>' } } })
  await press(page, 'Save notes')
  await expect(page.getByText('These notes were changed elsewhere meanwhile')).toBeVisible()
  // The two paragraphs are read without a break between them, hence no space after the full stop.
  await expect(notes).toHaveText('Sleeps badly.Ask about coffee.')
  await press(page, 'Save notes')
  await expect(notes).toBeHidden()
  await expect(page.getByText('Sleeps badly.')).toBeVisible()
  await expect(page.getByText('Ask about coffee.')).toBeVisible()
})

test('every word of a note is in its PDF, whatever its HTML is like', async ({ page, control }) => {
  const noteId = await tailoredNoteOf(page, 120)
  // Deliberately irregular HTML: text outside any block, a list within a list, a `div` directly in
  // a list, paragraphs inside `u`, several scripts and composed signs. Each is a place where an
  // export could drop words.
  const body =
    '<div>Seen with her son</div><table><tr><td>SpO₂</td><td>≥ 94 %</td></tr><tr><td>Dose</td><td>25 µg → 50 µg</td></tr></table>' +
    '<h4>Plan</h4>loose <b>words</b><ul><li>Walk<ul><li>every morning</li></ul></li></ul>' +
    '<ul><div>No swimming</div></ul><u><p>Call on Monday</p><p>Rest</p></u>' +
    '<p>♀ 王小明 김민준 Ελένη Анна ☑</p><p>1️⃣ Rest 2️⃣ Water</p>'
  await control({ set: { path: `notes/${noteId}`, value: { body } } })

  await page.goto('/visits/120')
  await press(page, 'More note actions')
  const text = await exportedText(page, () => page.getByRole('menuitem', { name: 'PDF' }).click())
  // Readers take small figures and the micro sign for their ordinary forms.
  const lines = linesOf(text.normalize('NFKC'))
  // What the PDF prints above the note is cut off, and the last line, at the foot, is compared
  // only in part. NFKC turns "SpO₂" into "SpO2", which is why the expected text differs from the
  // input.
  expect(lines.slice(lines.indexOf('Seen with her son'))).toEqual([
    'Seen with her son',
    'SpO2 · ≥ 94 %',
    'Dose · 25 μg → 50 μg',
    'Plan',
    'loose words',
    '• Walk',
    '• every morning',
    '• No swimming',
    'Call on Monday',
    'Rest',
    '♀ 王小明 김민준 Ελένη Анна ☑',
    '1 Rest 2 Water',
    expect.stringContaining('Halvend · Confidential'),
  ])
})

test('the lists and tables of a section are printed as the page shows them', async ({ page, control }) => {
  const noteId = await noteOf(page, 123, (body) => body === null)
  // In a clinical note "+" and "-" at the start of a line can mean present and absent, so they
  // have to be printed as written and not as bullets. The tab becomes one space.
  const content =
    '| Drug | Dose |\n|---|---|\n| ASA | > 100 mg |\n\n+ Murphy sign\n- rebound\n\n**Rest**\t2 days'
  await control({
    set: { path: `notes/${noteId}`, value: { sections: [{ id: 1, name: 'Plan', content, sort_order: 1 }] } },
  })
  await page.goto('/visits/123')
  await press(page, 'More note actions')
  const text = await exportedText(page, () => page.getByRole('menuitem', { name: 'PDF' }).click())
  const lines = linesOf(text)
  // The last line is the foot of the page and is left out.
  expect(lines.slice(lines.indexOf('Plan'), -1)).toEqual([
    'Plan',
    'Drug · Dose',
    'ASA · > 100 mg',
    '+ Murphy sign',
    '- rebound',
    'Rest 2 days',
  ])
})

test('tables, signs and names say the same on screen, in copies and after edits', async ({
  page,
  control,
}) => {
  const noteId = await tailoredNoteOf(page, 120)
  // The loose "Dose 25" beside a block with "50 mg" must not run together into "2550 mg", and
  // table cells need a separator, or "500" and "2" would read as one number.
  const body =
    '<p>+ Murphy sign</p><p>- rebound</p><p>&gt; 38 °C</p><p>3. Call דוד כהן, فاطمة, Ελένη</p>' +
    '<table><tr><td>Metformin</td><td>500</td><td>2</td></tr></table>Dose 25<div>50 mg</div>'
  await control({ set: { path: `notes/${noteId}`, value: { body } } })
  const lines = [
    '+ Murphy sign',
    '- rebound',
    '> 38 °C',
    '3. Call דוד כהן, فاطمة, Ελένη',
    'Metformin · 500 · 2',
    'Dose 25',
    '50 mg',
  ]

  await page.goto('/visits/120')
  const note = page.getByRole('tabpanel', { name: 'Enhanced' })
  // Each round adds one full stop to the last line and compares the whole copy. A change that an
  // edit makes elsewhere in the note would therefore show up in one of the rounds.
  for (const ending of ['.', '..', '...']) {
    await expect(note.getByRole('paragraph').filter({ hasText: /\S/ }).first()).toHaveText('+ Murphy sign')
    await noteBar(page).getByRole('button', { name: 'Edit', exact: true }).click()
    await note.getByRole('textbox').getByText('50 mg').click()
    await page.keyboard.press('End')
    await page.keyboard.type('.')
    await press(page, 'Done')
    await press(page, 'Copy')
    // Copying takes a moment, and until then the clipboard may still hold the text of the round
    // before.
    await expect
      .poll(() => page.evaluate(() => navigator.clipboard.readText()))
      .toBe(`${lines.join('\n')}${ending}`)
    await expect(note.getByText(`50 mg${ending}`, { exact: true })).toBeVisible()
  }
})

test('a note is not edited while it is translated, and deleted although an answer was lost', async ({
  page,
  control,
}) => {
  await page.goto('/visits/123')
  const edit = noteBar(page).getByRole('button', { name: 'Edit', exact: true })
  // Held so that the disabled button can be seen before the translation is there.
  await control({ rule: { on: 'POST /api/visits/*/notes/*/translate', hold: true } })
  await press(page, 'More note actions')
  await page.getByRole('menuitem', { name: 'Translate to Spanish' }).click()
  await expect(edit).toBeDisabled()
  await control({ release: {} })
  await expect(page.getByText('Sin caídas ni desmayos.')).toBeVisible()
  await expect(edit).toBeEnabled()

  // The deletion reaches the server but its answer does not come back. The page still has to end
  // up without the note.
  await control({ rule: { on: 'DELETE /api/visits/*/notes/*', lose: true } })
  await press(page, 'More note actions')
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await press(page, 'Delete note')
  await expect(page.getByText('No notes yet')).toBeVisible()
})

test('a session that has got its patient is not linked to the appointment of the next one', async ({
  page,
  control,
}) => {
  // Visit and appointment get the same start, so the page suggests linking them.
  const [start_at, end_at] = ['2026-05-04T09:30:00.000Z', '2026-05-04T10:00:00.000Z']
  await control(
    { set: { path: 'visits/121', value: { start_date: start_at } } },
    { set: { path: 'calendar_events/event-telehealth', value: { start_at, end_at } } },
  )
  await page.goto('/visits/121')
  const event = page.getByRole('region', { name: 'Was this session on your calendar?' })
  await expect(event).toContainText('Telehealth with Rosa Delgado')
  // Set only after the first suggestion has been shown, so it holds the request that follows the
  // choice of a patient. Until that is answered, the old suggestion may belong to somebody else
  // and must not be accepted.
  await control({ rule: { on: 'GET /api/visits/121/calendar-event-suggestion', hold: true } })
  await page.getByRole('button', { name: 'Link session to Ingrid Solberg' }).click()
  await expect(page.getByRole('region', { name: 'Suggested patients' })).toBeHidden()
  await expect(event.getByRole('button', { name: 'Link event' })).toBeDisabled()
  await control({ release: {} })
  await expect(event).toBeHidden()
})

test('a search in the transcript finds words whatever their accents and capitals', async ({
  page,
  control,
}) => {
  const say = (text: string, index: number) => ({
    speaker: 'speaker-1',
    text,
    timestamp: index,
    order: index + 1,
  })
  // The third name writes its accent as a separate character, so it is five characters long where
  // "José" has four. The marked text has to include that accent.
  const transcription = ['José came along.', 'Who is JOSÉ?', 'Jose\u0301, her brother.', 'Nobody else.'].map(
    say,
  )
  await control({ set: { path: 'visits/110', value: { transcription } } })
  await page.goto('/visits/110')
  await page.getByRole('tab', { name: 'Full transcript' }).click()
  await page.keyboard.press('Control+f')
  await page.keyboard.type('jose')
  await expect(page.getByRole('status').filter({ hasText: 'Match 1 of 3' })).toBeAttached()
  await expect.poll(() => page.evaluate(highlightedTexts)).toEqual(['José', 'JOSÉ', 'Jose\u0301'])
  // Going back from the first match leads round to the last, from 1 to 3.
  await page.keyboard.press('Shift+Enter')
  await expect(page.getByRole('status').filter({ hasText: 'Match 3 of 3' })).toBeAttached()
  await page.keyboard.press('Escape')
  await expect.poll(() => page.evaluate(highlightedTexts)).toEqual([])
})

/** Runs in the page. */
const highlightedTexts = () => Array.from(CSS.highlights.get('transcript-matches') ?? [], String)

test('a recording in progress belongs to its session page for the recorder, and to this page for colleagues', async ({
  page,
  control,
  signIn,
}) => {
  // The owner, signed in before each test, reads this visit as a colleague and stays on its page.
  // The clinician is the one who records it and is sent on to the session.
  const recording = {
    status: 'in_progress',
    transcription_pipeline: 'prerecorded',
    transcription_status: 'none',
  }
  await control({ set: { path: 'visits/126', value: recording } })
  await page.goto('/visits/126')
  await expect(page.getByText('Recorded by Daniel Brandt.')).toBeVisible()
  await expect(page).toHaveURL(/visits\/126$/)
  await signIn('clinician')
  await page.goto('/visits/126')
  await expect(page).toHaveURL(/visits\/126\/session$/)
})

test("a colleague's session goes on under the eyes of its reader, gets its note, and shows what was corrected once it is opened again", async ({
  page,
  control,
}) => {
  const said = (count: number) =>
    Array.from({ length: count }, (_, index) => ({
      speaker: 'speaker-1',
      text: `Sertraline, line ${index + 1}.`,
      timestamp: index,
      order: index + 1,
    }))
  // Each change carries a new `updated_at`, as one saved by the recorder would.
  const save = (change: object) =>
    control({ set: { path: 'visits/126', value: { updated_at: new Date().toISOString(), ...change } } })
  const note: object = await (await page.request.get('/__local/state/notes/1251')).json()
  const writeNote = (body: string) =>
    control({ set: { path: 'notes/1261', value: { ...note, id: 1261, visit_id: 126, sections: [], body } } })

  // Removes the note, so the visit begins this test without one.
  await control({ set: { path: 'notes/1261', value: null } })
  await save({ status: 'in_progress', transcription: said(60) })
  // Installed before the page is opened, so its timers follow the test: `runFor` lets ten seconds
  // pass without waiting for them.
  await page.clock.install()
  await page.goto('/patients/4')
  const session = page.getByRole('link', { name: /Jan|Sleep and worry/ }).first()
  await session.click()
  await expect(page.getByText("Your note appears here once it's generated")).toBeVisible()

  await page.getByRole('tab', { name: 'Full transcript' }).click()
  await page.keyboard.press('Control+f')
  await page.keyboard.type('sertraline')
  await expect(page.getByRole('status').filter({ hasText: 'Match 1 of 60' })).toBeAttached()
  const main = page.getByRole('main')
  await main.evaluate((area) => area.scrollTo(0, 1_500))
  // One more line arrives while somebody reads and searches. The count goes from 60 to 61, but the
  // current match and the scroll position have to stay.
  await save({ transcription: said(61) })
  await page.clock.runFor(10_000)
  await expect(page.getByRole('status').filter({ hasText: 'Match 1 of 61' })).toBeAttached()
  expect(await main.evaluate((area) => area.scrollTop)).toBe(1_500)

  await page.getByRole('tab', { name: 'Notes' }).click()
  await save({ status: 'completed' })
  await writeNote('<p>Sertraline 50 mg</p>')
  await page.clock.runFor(10_000)
  await expect(page.getByText('Sertraline 50 mg')).toBeVisible()

  await page.getByRole('button', { name: 'Back' }).click()
  // Corrected while the visit is closed. Opening it again must not leave the reader with the "50
  // mg" the page showed before.
  await writeNote('<p>Sertraline 25 mg</p>')
  await page.clock.runFor(5_000)
  await session.click()
  await expect(page.getByText('Sertraline 25 mg')).toBeVisible()
})

test('what has arrived of a recording is transcribed when the tab that recorded it is gone', async ({
  page,
  control,
  signIn,
}) => {
  // The visit has ended but its audio still counts as being uploaded, which is what remains when
  // the recording tab disappears.
  const recording = {
    status: 'completed',
    end_date: new Date().toISOString(),
    transcription_pipeline: 'prerecorded',
    transcription_status: 'uploading',
  }
  await control({ set: { path: 'visits/126', value: recording } })
  await page.clock.install()
  await signIn('clinician')
  await page.goto('/visits/126')
  await expect(page.getByRole('heading', { name: 'Sleep and worry' })).toBeVisible()
  const transcribe = page.getByRole('button', { name: 'Transcribe what has arrived' })
  // At first the upload may still be going on elsewhere, so nothing is offered until a minute has
  // passed without an end.
  await expect(transcribe).toBeHidden()
  await page.clock.fastForward(60_000)
  await transcribe.click()
  await expect(transcribe).toBeHidden()
  // Either state will do, because the job may already be finished when the server is asked.
  await expect
    .poll(async () => (await page.request.get('/__local/state/visits/126')).json())
    .toMatchObject({ transcription_status: expect.stringMatching(/processing|ready/) })
})

/**
 * A note with a body of its own, in contrast to one made of sections, whose body is null.
 */
const tailoredNoteOf = (page: Page, visitId: number) => noteOf(page, visitId, (body) => body !== null)

/**
 * Reads the notes from the server's state and gives the id of the first that belongs to the visit
 * and whose body passes `isWanted`. It gives undefined if there is none, so callers name a visit
 * known to have such a note.
 */
async function noteOf(page: Page, visitId: number, isWanted: (body: string | null) => boolean) {
  const answer = await page.request.get('/__local/state/notes')
  const notes: { id: number; visit_id: number; body: string | null }[] = await answer.json()
  return notes.find(({ visit_id, body }) => visit_id === visitId && isWanted(body))?.id
}

/**
 * Removes heading marks, outer spaces and empty lines, so "## Plan" and "Plan" compare as equal.
 */
const linesOf = (text: string) =>
  text
    .split('\n')
    .map((line) => line.replace(/^#+ /, '').trim())
    .filter(Boolean)

/** What a reader of the PDF finds in it. */
async function exportedText(page: Page, startExport: () => Promise<void>): Promise<string> {
  // The wait is set up before the export starts, as a download that began earlier would go
  // unnoticed.
  const [download] = await Promise.all([page.waitForEvent('download'), startExport()])
  const text = await readDocument('note.pdf', new Uint8Array(await readFile(await download.path())))
  return text ?? ''
}

/** Runs in the page. */
function linesIn(element: Element) {
  // The browser gives one rectangle for each line that a piece of text takes up, so a number
  // broken in two counts as 2. Being sent to the page, the function can use nothing from outside
  // itself.
  const range = new Range()
  range.selectNodeContents(element)
  return range.getClientRects().length
}
