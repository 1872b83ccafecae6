/*
 * Takes the files of a patient through upload, search, removal, preview, print and download in a
 * real page. The hook below signs the owner in before each test. Most files are built in memory by
 * textFile, and drop carries them into the page as a drag would. Through control a test holds,
 * delays, refuses or loses answers of the local server, and such a rule has to stand before the
 * step that sends the request. What reached the server is then read from the log or from its
 * stored state.
 */
import { createHash, randomBytes } from 'node:crypto'
import type { Page } from '@playwright/test'
import { makePdf } from '../local/core/practice/pdf.ts'
import { expect, test } from './fixtures.ts'

const NOAH = '/patients/5?tab=patient-data'
const HELEN = '/patients/1?tab=patient-data'

test.beforeEach(({ signIn }) => signIn('owner'))

const filesCard = (page: Page) => page.locator('[data-slot=patient-files-card]')

type TestFile = { name: string; mimeType: string; buffer: Buffer }
/**
 * Buffer.from encodes a string as UTF-8 and copies a Buffer byte for byte, so random bytes stay as
 * they are although the type says text/plain.
 */
const textFile = (name: string, content: string | Buffer): TestFile => ({
  name,
  mimeType: 'text/plain',
  buffer: Buffer.from(content),
})

/** As a hand drops them onto the area. */
async function drop(page: Page, files: TestFile[]) {
  // Arguments for the page are serialized on the way, so the bytes travel as base64 text. The
  // mimeType stays behind: the File made in the page has a name and content but no type.
  const dropped = files.map(({ name, buffer }) => ({ name, content: buffer.toString('base64') }))
  // A handle keeps the DataTransfer alive in the page; evaluate would try to send it back, and
  // dispatchEvent needs the object itself.
  const dataTransfer = await page.evaluateHandle((given) => {
    const transfer = new DataTransfer()
    for (const { name, content } of given) {
      // atob gives one character per byte, with codes from 0 to 255, so charCodeAt restores the
      // exact bytes.
      const bytes = Uint8Array.from(atob(content), (character) => character.charCodeAt(0))
      transfer.items.add(new File([bytes], name))
    }
    return transfer
  }, dropped)
  await page
    .getByRole('button', { name: 'Drag files here or click to upload' })
    .dispatchEvent('drop', { dataTransfer })
}

test('ten dropped files go four at a time and in order, and arrive as they were', async ({
  page,
  control,
  log,
  request,
}) => {
  const files = Array.from({ length: 10 }, (_, index) => textFile(`${index + 1}.txt`, randomBytes(50_000)))
  await page.goto(NOAH)
  // The hold has to stand before the drop, or the first uploads could finish before the waiting
  // ones are counted.
  await control({ rule: { on: 'PUT /storage/slots/*', hold: true, times: 0 } })
  await drop(page, [...files, textFile('letter.rtf', 'x')])

  const uploads = page.getByRole('region', { name: 'Uploads' })
  // Eleven files were dropped and four are under way, which leaves 11 - 4 = 7. The sum includes
  // letter.rtf, which is turned down only when its turn comes.
  await expect(uploads.getByText('Waiting')).toHaveCount(7)
  // Returns the file names in the logged requests for an upload slot. The empty array makes
  // flatMap leave out the other requests.
  const askedFor = async () => {
    const entries = await log('kind=request')
    return entries.flatMap(({ on, body }) => (/upload-slots/.test(String(on)) ? [nameIn(body)] : []))
  }
  // The first four leave at the same moment, so any of them may arrive first.
  const firstFour = new Set(['1.txt', '2.txt', '3.txt', '4.txt'])
  // Polled because the requests arrive over time. A fifth name in the log would keep the sets
  // unequal, so this also checks that no later file has asked for its slot yet.
  await expect.poll(async () => new Set(await askedFor())).toEqual(firstFour)

  // Another part of the record is read meanwhile.
  await page.getByRole('tab', { name: 'Sessions' }).click()
  // Released while the Sessions tab is open, so the remaining uploads have to go on without the
  // files card in front.
  await control({ release: {} })
  await page.getByRole('tab', { name: 'Patient data' }).click()
  // The pattern is anchored at both ends: the ten finished uploads must have left the list, and
  // only the refused file may remain.
  await expect(uploads).toHaveText(/^letter\.rtfThis file type isn't supported\.Clear finished uploads$/)
  // Ten names without letter.rtf: the refused file never asked for a slot.
  expect(new Set(await askedFor())).toEqual(new Set(files.map(({ name }) => name)))
  // The header row and ten files make eleven.
  await expect(filesCard(page).getByRole('row')).toHaveCount(11)

  const stored = await (await request.get('/__local/state/uploads')).json()
  // Length and hash are compared instead of the bytes, so one wrong byte in the 50,000 is enough
  // to fail.
  for (const { name, buffer } of files) {
    const sha256 = createHash('sha256').update(buffer).digest('hex')
    expect(stored).toContainEqual(expect.objectContaining({ name, content: { length: 50_000, sha256 } }))
  }
})

/**
 * Log bodies are unknown, so the name is read only from an object that has one. The check for body
 * itself is needed because typeof null is 'object'. Other bodies give undefined.
 */
const nameIn = (body: unknown) =>
  typeof body === 'object' && body && 'name' in body ? String(body.name) : undefined

test('an upload that fails says why and is tried again; one whose answer is lost is done', async ({
  page,
  control,
}) => {
  await page.goto(NOAH)
  // The rule is not released later, so the retry below counts on its being spent by the first
  // request.
  await control({ rule: { on: 'POST /api/patients/*/upload-slots', status: 500 } })
  await drop(page, [textFile('notes.txt', 'Sleeps well.')])
  const uploads = page.getByRole('region', { name: 'Uploads' })
  await expect(uploads.getByRole('alert')).toHaveText('The upload failed. Please try again.')
  // A failed upload still holds the page back with a question. Cancelling keeps the list, whose
  // retry button is needed next.
  await page.getByRole('link', { name: 'Templates', exact: true }).click()
  await page.getByRole('dialog', { name: 'Leave this page?' }).getByRole('button', { name: 'Cancel' }).click()

  // This time the answer to saving the file is lost, not the upload slot refused. The file must
  // still appear and the alert must go.
  await control({ rule: { on: 'POST /api/patients/*/files', lose: true } })
  await uploads.getByRole('button', { name: 'Retry upload of notes.txt' }).click()
  await expect(page.getByRole('button', { name: 'Open notes.txt' })).toBeVisible()
  await expect(uploads.getByRole('alert')).toBeHidden()
  // The same name and content once more is reported as a duplicate, which shows that the file was
  // kept although its answer never came.
  await drop(page, [textFile('notes.txt', 'Sleeps well.')])
  await expect(uploads.getByRole('alert')).toHaveText("Already in this patient's files.")
  await uploads.getByRole('button', { name: 'Clear finished uploads' }).click()
  await expect(uploads).toBeHidden()
})

test('a letter says in which chat it was sent, as long as there is one, and the chats say whose they are', async ({
  page,
}) => {
  await page.goto('/chat?patientId=5')
  const chat = page.locator('[data-slot=chat-page]')
  await chat.locator('input[type=file]').setInputFiles(textFile('letter.txt', 'Metformin 500 mg'))
  await chat.getByRole('textbox').fill('Is the dose right?')
  await chat.getByRole('button', { name: 'Send' }).click()
  await expect(chat.getByRole('button', { name: 'Copy message' })).toBeVisible()

  const workspace = page.getByRole('complementary', { name: 'Patient workspace' })
  const toFiles = () => workspace.getByRole('link', { name: 'View all' }).click()
  const letter = filesCard(page).getByRole('row').filter({ hasText: 'letter.txt' })
  await toFiles()
  await expect(letter).toContainText('Shared in “Is the dose right')
  // The name is changed on the patient's page, and the chat page reached by going back must show
  // the new one in two links.
  await page.getByRole('button', { name: 'Edit patient' }).click()
  await page.getByRole('dialog').getByRole('textbox', { name: 'Last name' }).fill('Corrected')
  await page.getByRole('dialog').getByRole('button', { name: 'Save changes' }).click()
  await page.goBack()
  await expect(page.getByRole('link', { name: /Corrected/ })).toHaveCount(2)

  await page.getByRole('button', { name: /^Chat options for Is the dose right/ }).press('Enter')
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Delete chat' }).click()
  await expect(page).toHaveURL(/\/chat\?patientId=5$/)
  await toFiles()
  await expect(letter).toBeVisible()
  // The file outlives its chat and only the mention goes. The row is awaited first, so the missing
  // words are looked for in a row that is there.
  await expect(letter).not.toContainText('Shared in')
})

test('files are found, chosen and removed, and an emptied last page leads to the one before', async ({
  page,
}) => {
  await page.goto(HELEN)
  const card = filesCard(page)
  const row = (name: string) => card.getByRole('row', { name })
  await card.getByRole('searchbox', { name: 'Search patient files' }).fill('blood')
  // The header row plus the two blood pressure files, .xlsx and .csv.
  await expect(card.getByRole('row')).toHaveCount(3)
  await card.getByRole('searchbox', { name: 'Search patient files' }).fill('nothing of that name')
  await expect(card.getByText('No files match your search.')).toBeVisible()
  await card.getByRole('searchbox', { name: 'Search patient files' }).fill('')

  await expect(row('Laboratory results.pdf')).toBeVisible()
  await card.getByRole('button', { name: 'Next page' }).click()
  await expect(row('Old record (encrypted).pdf')).toContainText('The file is password protected.')
  await card.getByRole('button', { name: 'Next page' }).click()
  await expect(row('Living will.pdf')).toBeVisible()
  // all() takes the boxes present at that moment without waiting, hence the awaited row above.
  // check() leaves a box that is already ticked alone, where a click would clear it.
  for (const box of await card.getByRole('checkbox').all()) await box.check()
  await card.getByRole('button', { name: 'Remove', exact: true }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Remove files' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  // The third page has lost all its rows, so the card must fall back to the second, where this
  // file was seen before.
  await expect(row('Old record (encrypted).pdf')).toBeVisible()
  await expect(card.getByText('selected')).toBeHidden()
})

test('a file that another window has removed can be removed here, too, and is gone before the next press', async ({
  page,
  control,
}) => {
  await page.goto(HELEN)
  const row = filesCard(page).getByRole('row', { name: 'Laboratory results.pdf' })
  await row.getByRole('button', { name: 'Remove Laboratory results.pdf' }).click()
  // The file goes from the server's state while the question is already open, so the removal
  // confirmed here meets a file that no longer exists. The delay keeps a reloaded list from
  // arriving in time to hide a row left standing.
  await control(
    { set: { path: 'patient_files/file-1-1', value: null } },
    { rule: { on: '* /api/patients/1/files**', delay_ms: 1_000, times: 0 } },
  )
  await page.getByRole('dialog').getByRole('button', { name: 'Remove file' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  // count() reads once and does not retry: the row must be gone as soon as the dialog has closed.
  expect(await row.count()).toBe(0)
})

test('each kind of file is shown in the page', async ({ page }) => {
  await page.goto(HELEN)
  const card = filesCard(page)
  const viewer = page.getByRole('dialog')
  // The content is either text in the viewer or the accessible name of an image, which is why the
  // check below accepts both.
  const shows: [name: string, content: string][] = [
    ['Laboratory results.pdf', 'Page 3'],
    ['Referral to orthopedics.docx', 'Dear Dr. Cole,'],
    ['Home blood pressure.xlsx', 'Day 21'],
    ['Home blood pressure.csv', 'Day 21'],
    ['Questions for the visit.md', '- Why am I **dizzy** in the morning?'],
    ['Insurance card.tiff', 'Page 1'],
  ]
  for (const [name, content] of shows) {
    // Searching for the full name brings the file into view whichever page of the list it is on.
    await card.getByRole('searchbox', { name: 'Search patient files' }).fill(name)
    await card.getByRole('button', { name: `Open ${name}` }).click()
    await expect(
      viewer
        .getByText(content)
        .or(viewer.getByRole('img', { name: content, exact: true }))
        .first(),
    ).toBeAttached()
    await page.keyboard.press('Escape')
    await expect(viewer).toBeHidden()
    // Closing with Escape must give the focus back to the button that opened the viewer.
    await expect(card.getByRole('button', { name: `Open ${name}` })).toBeFocused()
  }
})

test('whoever prints a file before it is shown reads that on the sheet', async ({ page, control }) => {
  await page.goto(HELEN)
  // With the download held, the viewer stays open without its content for the rest of the test.
  await control({ rule: { on: 'GET /api/patients/*/files/*/download', hold: true } })
  await page.getByRole('button', { name: 'Open Laboratory results.pdf' }).click()
  const notice = page.getByText('Print it again once you see it.')
  // toBeHidden also passes for an element that does not exist, so the notice is first shown to be
  // in the page. On screen it stays hidden; only print makes it visible.
  await expect(notice).toBeAttached()
  await expect(notice).toBeHidden()
  await page.emulateMedia({ media: 'print' })
  await expect(notice).toBeVisible()
})

test('a file that cannot be read can still be downloaded, and one that is gone says so', async ({
  page,
  control,
}) => {
  await page.goto(NOAH)
  await drop(page, [
    { name: 'damaged.pdf', mimeType: '', buffer: Buffer.from('%PDF-1.4 and nothing more') },
    { name: 'gone.pdf', mimeType: '', buffer: Buffer.from(makePdf([['Gone']])) },
  ])
  const viewer = page.getByRole('dialog')
  await page.getByRole('button', { name: 'Open damaged.pdf' }).click()
  await expect(viewer.getByText('Preview not available')).toBeVisible()
  // The wait starts before the click and is awaited after it: started later it could miss the
  // download, awaited here it would block the click.
  const download = page.waitForEvent('download')
  await viewer.getByRole('button', { name: 'Download' }).click()
  expect((await download).suggestedFilename()).toBe('damaged.pdf')
  await viewer.getByRole('button', { name: 'Close' }).click()

  // Set only now, because the damaged file above still had to be downloaded.
  await control({ rule: { on: 'GET /api/patients/*/files/*/download', status: 404 } })
  await page.getByRole('button', { name: 'Open gone.pdf' }).click()
  await expect(viewer.getByText('This file is no longer available')).toBeVisible()
})
