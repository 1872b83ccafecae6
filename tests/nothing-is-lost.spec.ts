import { createHash } from 'node:crypto'
import type { Page } from '@playwright/test'
import { followUp } from '../local/scripts/follow-up.ts'
import { turnAt } from '../local/scripts/transcript.ts'
import { expect, test, type LogEntry } from './fixtures.ts'
import { watchRecording } from './watch-recording.ts'

const VISIT = 101
const BYTES_A_SECOND = 32_000

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

const isRecording = (page: Page) => expect(page.getByText('Recording…')).toBeVisible()

/** A line gets its capitals, commas and figures when its speaker has finished. */
const words = (line: string) =>
  line
    .toLowerCase()
    .replaceAll(/[^\p{L}\p{N}' ]/gu, '')
    .split(/\s+/)

/** Enough for hours: a slow computer leaves the speakers more time. */
const scripted = Array.from({ length: 5_000 }, (_, index) => turnAt(followUp, index).text)
  .map((text) => text.replaceAll('{full}', 'Helen Marsh').replaceAll('{first}', 'Helen'))
  .flatMap(words)

const isSaidAt = (place: number, line = '') =>
  words(line).every((word, offset) => word === scripted[place + offset])

/**
 * The lines after which words of the script are missing. With each page the microphone's sound begins anew, and may be
 * heard as the first words of all: where the next line goes on as if there had been none, nothing is missing. Nor where
 * all that follows is heard again, too.
 */
function linesBeforeGaps(lines: string[]) {
  const found: string[] = []
  let place = 0
  let before = ''
  for (const [index, line] of lines.entries()) {
    if (!isSaidAt(place, line)) {
      if (index + 1 < lines.length && isSaidAt(place, lines[index + 1])) continue
      const isAnew = isSaidAt(0, line)
      if (!isAnew) found.push(before)
      place = isAnew ? 0 : scripted.findIndex((_, start) => start >= place && isSaidAt(start, line))
    }
    place += words(line).length
    before = line
  }
  return found
}

const audioBytes = ({ direction, data }: LogEntry) =>
  direction === 'in' && typeof data === 'object' && data !== null && 'bytes' in data ? Number(data.bytes) : 0

test('a consultation is saved whole, whatever fails on the way', async ({
  page,
  context,
  control,
  log,
  signIn,
}) => {
  const { lines, audio } = await watchRecording(page)
  const hearWords = (count: number) =>
    expect.poll(() => lines().flatMap(({ text }) => words(text)).length).toBeGreaterThan(count)
  await control(
    { set: { path: 'settings', value: { timings: { 'spoken-word': 20, 'speech-connection': 600_000 } } } },
    // Without a call, the page hears the microphone alone, and all that it hears is sent as it is.
    { set: { path: `visits/${VISIT}`, value: { visit_type: 'in_person' } } },
  )
  await signIn('owner')
  page.on('dialog', (question) => void question.accept())
  await page.clock.install()

  // A planned session has no record yet: the address of that leads to the session.
  await page.goto(`/visits/${VISIT}`)
  await press(page, 'Start session')
  await hearWords(400)

  // The connection comes to its end. The next one breaks after a while, and saving fails twice.
  await control(
    { rule: { on: 'SOCKET /speech', cut_after: 200, close: { code: 1011, reason: '' } } },
    { rule: { on: `PUT /api/visits/${VISIT}`, status: 500, times: 2 } },
  )
  await page.clock.fastForward(480_000)
  await hearWords(900)

  await context.setOffline(true)
  await page.waitForTimeout(2_000)
  await context.setOffline(false)
  await isRecording(page)
  await hearWords(1_400)

  await page.reload()
  await press(page, 'Resume')
  // Ten minutes, as people speak.
  await hearWords(1_875)
  await press(page, 'End session')
  const captured = audio()
  await press(page, 'End and save')
  await expect(page).toHaveURL(new RegExp(`/visits/${VISIT}$`))

  const answer = await page.request.get(`/__local/state/visits/${VISIT}`)
  const { transcription }: { transcription: { text: string }[] } = await answer.json()
  const saved = transcription.map(({ text }) => text)
  expect(saved).toEqual(lines().map(({ text }) => text))

  const linesBeforeBreaks = lines().flatMap(({ text, isBeforeBreak }) => (isBeforeBreak ? [text] : []))
  expect(linesBeforeBreaks).toEqual(expect.arrayContaining(linesBeforeGaps(saved)))

  const heard = (await log('kind=socket')).reduce((sum, entry) => sum + audioBytes(entry), 0)
  expect(heard).toBeGreaterThanOrEqual(captured.length)
})

interface Recorder {
  page: Page
  control: (...operations: object[]) => Promise<unknown>
  signIn: (name: string) => Promise<void>
}

/** A clinician whose sessions are transcribed from their recorded audio starts one. */
async function recordInPerson({ page, control, signIn }: Recorder) {
  const { audio } = await watchRecording(page)
  await control({ set: { path: 'users/6', value: { pipeline: 'prerecorded' } } })
  await signIn('solo')
  page.on('dialog', (question) => void question.accept())
  await page.goto('/visits')
  await press(page, 'Start session')
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  const capture = (seconds: number) =>
    expect.poll(() => audio().length / BYTES_A_SECOND).toBeGreaterThan(seconds)
  return { audio, capture }
}

async function endSession(page: Page) {
  await press(page, 'End session')
  await press(page, 'End and save')
}

const refusedAudio = { rule: { on: 'PUT /storage/audio/*', status: 503, times: 0 } }

async function expectStored(page: Page, audio: Buffer) {
  const newestUpload = async () => {
    const answer = await page.request.get('/__local/state/audio_uploads')
    const uploads: object[] = await answer.json()
    return uploads.at(-1)
  }
  const sha256 = createHash('sha256').update(audio).digest('hex')
  await expect.poll(newestUpload).toMatchObject({ state: 'complete', held: audio.length, sha256 })
}

test('the stored audio of a recording equals what the microphone gave, byte for byte', async ({
  page,
  context,
  control,
  signIn,
}) => {
  await page.addInitScript(keepFewSecondsInTab)
  const { audio, capture } = await recordInPerson({ page, control, signIn })
  await control({ rule: { on: 'PUT /storage/audio/*', lose: true } })
  await capture(10)
  await context.setOffline(true)
  await capture(24)
  await context.setOffline(false)
  await page.reload()
  await press(page, 'Resume')
  await capture(32)
  await endSession(page)
  await expect(page).toHaveURL(/visits\/\d+$/)
  await expectStored(page, audio())
  await expect.poll(() => page.evaluate(bytesOnDisk)).toBe(0)
})

test('what a crashed tab has recorded without a network is sent by the next one', async ({
  page,
  context,
  control,
  signIn,
}) => {
  await control(refusedAudio)
  const { audio, capture } = await recordInPerson({ page, control, signIn })
  await isRecording(page)
  await context.setOffline(true)
  await capture(10)
  await press(page, 'Pause')
  await expect.poll(async () => (await page.evaluate(bytesOnDisk)) - audio().length).toBe(0)
  const address = page.url()
  const crashed = page.waitForEvent('crash')
  void page.goto('chrome://crash').catch(() => {})
  await crashed
  await page.close()

  await control({ release: {} })
  await context.setOffline(false)
  const next = await context.newPage()
  await next.goto(address)
  await expect(next.getByText(/^00:00:\d\d$/).first()).not.toHaveText('00:00:00')
  await endSession(next)
  await expectStored(next, audio())
})

test('what a closed tab has not sent is sent by one that waits for its transcript', async ({
  page,
  context,
  control,
  signIn,
}) => {
  await control(refusedAudio)
  const { audio, capture } = await recordInPerson({ page, control, signIn })
  await capture(3)
  await endSession(page)
  await expect(page).toHaveURL(/visits\/\d+$/)
  await expect.poll(async () => (await page.evaluate(bytesOnDisk)) - audio().length).toBe(0)

  const other = await context.newPage()
  await other.clock.install()
  await other.goto(page.url())
  await expect(other.getByText('Preparing your note')).toBeVisible()
  await page.close()
  await control({ release: {} })
  await other.clock.fastForward(60_000)
  await expectStored(other, audio())
})

/** Runs in the page: as after hours, the text storage takes but a small part of the audio that waits. */
function keepFewSecondsInTab() {
  Storage.prototype.setItem = function (key, value) {
    if (key === 'halvend:audio-to-send' && value.length > 100_000)
      throw new DOMException('', 'QuotaExceededError')
    this[key] = value
  }
}

/** Runs in the page. */
async function bytesOnDisk() {
  const answerOf = <Answer>(request: IDBRequest<Answer>) =>
    new Promise<Answer>((resolve) => request.addEventListener('success', () => resolve(request.result)))
  const database = await answerOf(indexedDB.open('halvend-recorded-audio'))
  const pieces: { bytes: Uint8Array }[] = await answerOf(
    database.transaction('audio').objectStore('audio').getAll(),
  )
  database.close()
  return pieces.reduce((sum, { bytes }) => sum + bytes.length, 0)
}
