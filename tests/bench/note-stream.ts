/*
 * Measures in one visit to the page both how a note is drawn word by word and how the finished
 * note is drawn. A long transcript is put into the local services, a signed-in page opens the
 * visit, and the frames are recorded until the finished note appears. The mark `noteShown` then
 * divides the frames: those before it belong to the writing, the one around it to the finished
 * note.
 */
import { chromium, type Page } from '@playwright/test'
import { execFileSync } from 'node:child_process'
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { startServices } from '../../local/services.ts'
import { findOrInstallChromium } from '../../scripts/chromium.ts'
import { frameWorkWhile, markFrames, summarizeFrames } from './support/frame-work.ts'

// A note of 60,000 characters is shown word by word while it is written, beside the same note shown at once when it
// is finished. Counted is the time that the page's thread works for a frame, whatever else the machine does.

const VISIT_ID = 112
const SENTENCES = 900
/** They land in different parts of the note. */
const SAID = [
  'it was better than before, though I still woke up at night',
  'I took 20 mg in the morning and one more tablet before dinner',
  'the pulse was 72 and the pressure 128 over 76 after a rest',
  "we'll compare the readings again and order another blood test",
]
/** 200 words a second. */
const WORD_MS = 5
const LONGEST_FRAME_MS = 50

/**
 * Pages that are already built can be passed in to save the build; otherwise they go into a new
 * temporary folder.
 */
const web = process.env['BENCH_PAGES'] ?? buildPages()
const { world, close } = await startServices({ web })
world.settings.pace_ms = WORD_MS
Object.assign(world.collection('visits').get(VISIT_ID) ?? {}, {
  transcription: Array.from({ length: SENTENCES }, (_, index) => ({
    id: index + 1,
    speaker: `speaker-${(index % 2) + 1}`,
    text: `On day ${index} ${SAID[index % SAID.length]}.`,
    timestamp: index,
    order: index + 1,
  })),
})

function buildPages() {
  const outDir = mkdtempSync(join(tmpdir(), 'halvend-note-'))
  execFileSync('node_modules/.bin/vite', ['build', '--mode', 'preview', '--outDir', outDir], {
    stdio: 'ignore',
  })
  return outDir
}

/** Marks when the finished note is there. */
const MARK_NOTE = `
  new MutationObserver((_, observer) => {
    if (!document.querySelector('[data-slot=dynamic-note-content]')) return
    performance.mark('noteShown')
    observer.disconnect()
  }).observe(document, { childList: true, subtree: true })
`

/**
 * The order matters. `page.request` shares its cookies with the page, so the login has to precede
 * the visit, and init scripts act only on documents that are loaded after they were added.
 * Recording starts once the first words are there, which leaves the loading of the page out.
 */
async function watchNote(page: Page) {
  await page.request.post(`${world.origin}/api/auth/dev-login`, {
    data: { email: 'owner@demo.example', client_type: 'web' },
  })
  await markFrames(page)
  await page.addInitScript(MARK_NOTE)
  await page.goto(`${world.origin}/visits/${VISIT_ID}`)
  await page.getByText('On day 8 ').waitFor()
  return frameWorkWhile(page, () =>
    page.locator('[data-slot=dynamic-note-content]').waitFor({ timeout: 300_000 }),
  )
}

const browser = await chromium.launch({ executablePath: findOrInstallChromium() })
const page = await browser.newPage()
const { frames, markedAt } = await watchNote(page)
/**
 * Read from the page itself, so it has to happen before the browser closes.
 */
const characters = await page
  .locator('[data-slot=dynamic-note-content]')
  .evaluate((note) => note.textContent.length)
await browser.close()
await close()

const shownAt = markedAt('noteShown')
/**
 * With the mark at 1,000 ms, a frame from 990 to 1,050 is left out here and becomes `atOnce`. A
 * frame includes its start but not its end, so a mark on the border of two belongs to the later
 * one. If no frame holds the mark, `atOnce` is NaN.
 */
const { longest, mean } = summarizeFrames(frames.filter(({ end }) => end < shownAt))
const atOnce = frames.find(({ start, end }) => start <= shownAt && shownAt < end)?.ms ?? Number.NaN

console.log(`A note of ${characters} characters`)
console.log(`  word by word  ${mean.toFixed(1)} ms a frame on average, at most ${longest.toFixed(0)} ms`)
console.log(`  at once       ${atOnce.toFixed(0)} ms`)
// Only the frames of the writing are held to the limit; the finished note's frame is just printed.
if (!(longest <= LONGEST_FRAME_MS)) throw new Error('Words that arrive hold up the page')
