/*
 * Uploads recordings through the dialog and follows each to its note, to an offer of another file,
 * or to an offer to resume. `wavFile` makes the audio, and `uploadQuietMinute` takes one minute of
 * it through the dialog and returns the address of its session, by which the tests tell sessions
 * apart. `control` makes the server refuse, hold or lose something, and each rule has to be set
 * before the step that is to meet it.
 */
import type { Page, Route } from '@playwright/test'
import { fileOnDisk } from './file-on-disk.ts'
import { expect, test } from './fixtures.ts'

/** A quiet recording, as a phone would make it: 4,000 samples a second, one byte each. */
function wavFile(seconds: number) {
  // Samples of one byte are unsigned in this format, so silence is the middle value 128 and not 0.
  // Two hours take 7,200 × 4,000 = 28,800,000 bytes.
  const samples = Buffer.alloc(seconds * 4_000, 128)
  const header = Buffer.alloc(44)
  header.write('RIFF')
  // This size leaves out the first eight bytes: 36 of the header's 44 remain. A minute has 240,000
  // samples, so 240,036 is written.
  header.writeUInt32LE(36 + samples.length, 4)
  header.write('WAVEfmt ', 8)
  // Length of the format block, followed by its 16 bytes: plain samples, one channel, samples a
  // second, bytes a second, bytes per sample step, and bits per sample.
  header.writeUInt32LE(16, 16)
  header.writeUInt16LE(1, 20)
  header.writeUInt16LE(1, 22)
  header.writeUInt32LE(4_000, 24)
  // Bytes a second equal samples a second here, as one channel of one byte is stored. 28,800,000 /
  // 4,000 gives the 7,200 seconds that the dialog shows as 02:00:00.
  header.writeUInt32LE(4_000, 28)
  header.writeUInt16LE(1, 32)
  header.writeUInt16LE(8, 34)
  header.write('data', 36)
  header.writeUInt32LE(samples.length, 40)
  return Buffer.concat([header, samples])
}

const TWO_HOURS = 7_200

test('a recording of two hours is uploaded over a connection that breaks, and its note arrives', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/visits')
  await page.getByRole('button', { name: 'Start session' }).first().click()
  await page.getByRole('menuitem', { name: 'Upload audio' }).click()

  const dialog = page.getByRole('dialog', { name: 'Upload a recording' })
  await dialog.getByRole('button', { name: 'Upload', exact: true }).click()
  await expect(dialog.getByText('Choose an audio file.')).toBeVisible()
  await dialog
    .locator('input[type=file]')
    .setInputFiles(fileOnDisk('Visit of Tuesday.WAV', wavFile(TWO_HOURS)))
  await expect(dialog.getByText('Length 02:00:00')).toBeVisible()
  const date = dialog.getByRole('textbox', { name: 'Date' })
  await date.fill('01/15/2099')
  await dialog.getByRole('button', { name: 'Start time' }).click()
  await page.getByRole('radio', { name: '09' }).first().click()
  // Closes the time picker only; the dialog behind it is used in the next step.
  await page.keyboard.press('Escape')
  await dialog.getByRole('button', { name: 'Upload', exact: true }).click()
  const isAhead = dialog.getByText("The visit can't be in the future.")
  await expect(isAhead).toBeVisible()
  await date.fill('01/15/2026')
  await expect(isAhead).toBeHidden()

  // Whoever wants to be gone before the upload has begun would not hear that it failed.
  const refuseStart = async (route: Route) => {
    // Pressed while the request is still open. The dialog has to survive it, since the error is
    // looked for there afterwards.
    await page.keyboard.press('Escape')
    await route.fulfill({ status: 500 })
  }
  await page.route('**/audio/file', refuseStart, { times: 1 })
  await dialog.getByRole('button', { name: 'Upload', exact: true }).click()
  await expect(dialog.getByText('Something went wrong')).toBeVisible()

  // The broken connection needs no further click: the upload has to try again by itself. The held
  // job keeps the two progress texts on the page until they have been seen.
  await control(
    { rule: { on: 'PUT /storage/*', status: 0, times: 1 } },
    { rule: { on: 'JOB transcription', hold: true } },
  )
  await dialog.getByRole('button', { name: 'Upload', exact: true }).click()
  await expect(page).toHaveURL(/\/visits\/\d+$/)
  await expect(page.getByText('Preparing your note')).toBeVisible()
  await expect(page.getByText('Transcribing the session')).toBeVisible()
  await control({ release: { on: 'JOB transcription' } })
  await expect(page.getByRole('button', { name: 'Copy', exact: true }).first()).toBeVisible()
  await expect(page.getByRole('region', { name: 'Suggested patient' })).toBeVisible()
})

const quietMinute = { name: 'Morning.wav', mimeType: 'audio/wav', buffer: wavFile(60) }

/** Without reading the page anew, which would end its uploads. */
const openPage = (page: Page, name: string) =>
  page.getByRole('navigation', { name: 'Primary navigation' }).getByRole('link', { name }).click()

/** A recording of the 15th of January, nine o'clock. */
async function uploadQuietMinute(page: Page) {
  await openPage(page, 'Scribe')
  await page.getByRole('button', { name: 'Start session' }).first().click()
  await page.getByRole('menuitem', { name: 'Upload audio' }).click()
  const dialog = page.getByRole('dialog', { name: 'Upload a recording' })
  await dialog.locator('input[type=file]').setInputFiles(quietMinute)
  await dialog.getByRole('textbox', { name: 'Date' }).fill('01/15/2026')
  await dialog.getByRole('button', { name: 'Start time' }).click()
  await page.getByRole('radio', { name: '09' }).first().click()
  await page.keyboard.press('Escape')
  await dialog.getByRole('button', { name: 'Upload', exact: true }).click()
  await expect(dialog).toBeHidden()
  await expect(page).toHaveURL(/\/visits\/\d+$/)
  return page.url()
}

test('another file takes the place of one that says nothing, or that nobody could transcribe', async ({
  page,
  signIn,
  control,
}) => {
  await control({ set: { path: 'settings', value: { timings: { transcription: 500 } } } })
  // Sets the outcome of the next transcription only, so it is called before the upload that leads
  // to it.
  const nextIs = (script: string) => control({ rule: { on: 'JOB transcription', script } })
  await signIn('owner')
  await page.goto('/')
  await nextIs('empty')
  const session = await uploadQuietMinute(page)
  // Fills in no date or time, unlike a first upload, because the session is already there.
  const replace = async () => {
    await page.getByRole('button', { name: 'Upload a different file' }).click()
    const dialog = page.getByRole('dialog', { name: 'Upload a recording' })
    await dialog.locator('input[type=file]').setInputFiles(quietMinute)
    await dialog.getByRole('button', { name: 'Upload', exact: true }).click()
    await expect(dialog).toBeHidden()
  }
  await expect(page.getByText('Nothing was said in this recording.')).toBeVisible()
  await nextIs('failed')
  await replace()
  await expect(page.getByText("We couldn't transcribe this recording.")).toBeVisible()
  // No outcome was set for this round, so the transcription succeeds.
  await replace()
  await expect(page.getByRole('button', { name: 'Copy', exact: true }).first()).toBeVisible()
  expect(page.url()).toBe(session)
})

test('two recordings of one hour get a session each, and one that stops is told on every page', async ({
  page,
  signIn,
  control,
}) => {
  // Both uploads stay unfinished until the release further down.
  await control({ rule: { on: 'PUT /storage/audio/*', hold: true, times: 0 } })
  await page.route('**/version.json', (route) => route.fulfill({ json: { buildId: 'newer' } }))
  await signIn('owner')
  await page.goto('/')
  const newVersion = page.getByRole('button', { name: 'Reload page' })
  await expect(newVersion).toBeVisible()
  const first = await uploadQuietMinute(page)
  // Reloading would end the running upload, so the offer has to disappear while there is one.
  await expect(newVersion).toBeHidden()
  // The second recording has the same file, day and hour as the first, and the answer to its
  // creation is lost. It still has to get a session of its own, not end up in the first.
  await control({ rule: { on: 'POST /api/visits', lose: true } })
  const second = await uploadQuietMinute(page)
  expect(second).not.toBe(first)

  await openPage(page, 'Calendar')
  // The refusal is set before the held uploads go on, or both could complete before it applies. It
  // meets one of them, so there is one notice.
  await control(
    { rule: { on: 'POST /api/visits/*/audio/complete', status: 500 } },
    { release: { on: 'PUT /storage/audio/*' } },
  )
  const notice = page.getByRole('listitem').filter({ hasText: 'The upload stopped before it finished.' })
  await notice.getByRole('button', { name: 'Open' }).click()
  await expect(notice).toBeHidden()
  const resume = page.getByRole('button', { name: 'Resume upload' })
  await expect(resume).toBeVisible()
  const noteTab = page.getByRole('tabpanel').getByRole('tab', { selected: true })
  await expect(noteTab).toBeVisible()
  await expect(noteTab.locator('svg')).toHaveCount(0) // nothing turns as if it went on
  await resume.click()
  await expect(page.getByRole('button', { name: 'Copy', exact: true }).first()).toBeVisible()
})
