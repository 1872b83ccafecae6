/*
 * Measures how long a throttled browser takes to open pages and to answer keys and clicks, and
 * throws when a limit is passed. One page is used throughout: it is first opened at full speed,
 * then slowed, then led through the parts one after another. The helpers typeInto and press put
 * their slowest answers into two shared maps, which are printed and judged at the end. The plain
 * page belongs to the judgement too, as the limit for letters grows with its result.
 */
import type { Locator, Page } from '@playwright/test'
import { usedDevice } from '../fixtures.ts'
import { closeBrowser, openPage, serveProduct } from './support/product.ts'

// A processor six times slower, 300 ms to the backend and 1.5 Mbit/s. Letters are typed and buttons pressed on the pages
// that are open all day, beside a plain field and a plain button; and a chat of 300 messages is opened until one can write
// in it, beside the home page.

const SLOWER = 6
/**
 * Latency is in milliseconds and throughput in bytes per second: 187,500 × 8 is 1.5 Mbit/s.
 */
const NETWORK = { offline: false, latency: 300, downloadThroughput: 187_500, uploadThroughput: 187_500 }
const TYPED = 'margaret oconnor knee'
const LETTER_MS = 120
/** Nobody presses a button in the moment in which it appears. */
const LOOK_MS = 2_000
const SAID =
  'Sleeps better since the new tablet, wakes once a night, and **goes back** to sleep within ten minutes.'
const COMPOSER = '[contenteditable=true]'
/** Longer, and a letter feels late. */
const LATE_LETTER_MS = 200
/** On a quiet machine each takes 200 at most. Much longer, and people press again. */
const LATE_PRESS_MS = 400
/** How much longer than the home page a chat may take. */
const MOST_TIMES_HOME = 1.5

const VISIT_ID = 20_000
/** About 2,000 words. */
const LONG_NOTE = Array.from({ length: 10 }, (_, index) => ({
  id: index + 1,
  name: `Section ${index + 1}`,
  content: Array.from({ length: 8 }, (_, line) => `${SAID}\n- ${index}.${line} mg in the morning`).join('\n'),
  sort_order: index + 1,
}))

const { world, close } = await serveProduct()
world.reset('many')
// The author is looked up among the visits as they stand now, so this comes after the reset.
// Without such a visit the author would be 0.
world.collection('notes').put({
  id: 1,
  visit_id: VISIT_ID,
  author_id: world.collection('visits').get(VISIT_ID)?.user_id ?? 0,
  note_template_id: 1,
  template_name: null,
  sections: LONG_NOTE,
  body: null,
  output_language: 'en',
  note_kind: null,
  meeting_type: null,
  created_at: world.clock.time(),
})
const page = await openPage(`${world.origin}/`, 'solo')
const session = await page.context().newCDPSession(page)
// Whoever works here daily has the product's files, and has seen what is new.
await page.addInitScript(usedDevice)
// Opened once before the browser is slowed, so that this first load is in none of the figures.
await page.goto(`${world.origin}/chat?chatId=1`)
await page.locator(COMPOSER).waitFor()
await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
await session.send('Network.emulateNetworkConditions', NETWORK)

const home = await openUntil('/', 'h1')
const chat = await openUntil('/chat?chatId=1', COMPOSER)
/** The slowest answers, in ms. */
const letters = new Map<string, number>()
const presses = new Map<string, number>()
// The calendar has to stay behind the note and the recording: it removes visits whose id is no
// multiple of 12, and both 20,000 and 19,999 are among those.
await onPlainPage()
await inLists()
await inNote()
await whileRecording()
await inTemplate()
await inCalendar()
await closeBrowser(page)
await close()

print('until the page can be used', new Map(Object.entries({ home, 'a long chat': chat })))
print(`the slowest of ${TYPED.length} letters`, letters)
print('from a press to what it shows', presses)

/**
 * A plain field that takes 130 ms raises the limit to 260 ms; one that takes 80 ms leaves it at
 * 200.
 */
const lateLetter = Math.max(LATE_LETTER_MS, 2 * (letters.get('plain field') ?? 0))
if (
  chat > MOST_TIMES_HOME * home ||
  Math.max(...letters.values()) > lateLetter ||
  Math.max(...presses.values()) > LATE_PRESS_MS
) {
  throw new Error('A slow laptop waits for the page')
}

function print(title: string, times: ReadonlyMap<string, number>) {
  console.log(`On a slow laptop, ${title}`)
  for (const [name, ms] of times) console.log(`  ${name.padEnd(28)}${ms.toFixed(0).padStart(5)} ms`)
}

async function onPlainPage() {
  await page.goto('about:blank')
  await page.setContent('<input type="search"><button>Press</button>')
  await typeInto('plain field', page.getByRole('searchbox'))
  await press('plain button', buttonOf('Press'))
}

async function inLists() {
  await typeInto('search of sessions', await searchOf('/visits'))
  await typeInto('search of patients', await searchOf('/patients'))
  // Loaded anew, because the search that was just typed may have left no patient in the list to
  // press.
  await searchOf('/patients')
  await press('a patient', page.getByRole('main').getByRole('link').first())
}

async function inNote() {
  await page.goto(`${world.origin}/visits/${VISIT_ID}`)
  await press("copy a note's section", buttonOf('Copy Section 2'))
  await press('copy a long note', buttonOf('Copy'))
  await press('edit it', buttonOf('Edit', page.getByRole('tabpanel', { name: 'Notes' })))
  await typeInto('long note', page.getByRole('textbox', { name: 'Section 2' }))
  // Tab is a key and has no target to click, so it is timed without press. It has to follow the
  // typing, while the focus is still in the text box.
  presses.set('Tab', await slowestAnswer(() => page.keyboard.press('Tab')))
  await press('end the edit', buttonOf('Done'))
}

async function whileRecording() {
  // The neighbouring visit is used, so the one with the long note keeps its status.
  Object.assign(world.collection('visits').get(VISIT_ID - 1) ?? {}, { status: 'in_progress' })
  await page.goto(`${world.origin}/visits/${VISIT_ID - 1}/session`)
  await buttonOf('Resume').click()
  await buttonOf('Show transcription').click()
  // Typing starts only when a first paragraph is there, so the letters compete with a transcript
  // that is already at work.
  await page.getByRole('log', { name: 'Transcript' }).getByRole('paragraph').first().waitFor()
  await typeInto('notes while recording', page.getByRole('textbox', { name: 'In-session notes' }))
  await press('pause the recording', buttonOf('Pause'))
}

async function inTemplate() {
  await page.goto(`${world.origin}/note-templates/101/edit`)
  await typeInto('template', page.getByRole('textbox', { name: 'Instructions for the AI' }))
}

/** A full week has sixty sessions. */
async function inCalendar() {
  const visits = world.collection('visits')
  // Keeps the ids that 12 divides: 24 stays, 25 goes.
  for (const { id } of visits.filter(({ id }) => id % 12 > 0)) visits.remove(id)
  await page.goto(`${world.origin}/calendar`)
  await press(
    'a session in the calendar',
    page.getByRole('main').getByRole('button', { name: 'Visit ' }).first(),
  )
  await page.keyboard.press('Escape')
  await press('another week', buttonOf('Previous'))
}

/**
 * The navigation returns as soon as the response is committed, and the page then looks for the
 * selector once a frame. Its clock starts with the navigation, so the result includes the wait for
 * the network and not just the time since this script began.
 */
async function openUntil(path: string, usable: string): Promise<number> {
  await page.goto(world.origin + path, { waitUntil: 'commit' })
  return page.evaluate(async (selector) => {
    while (!document.querySelector(selector)) await new Promise(requestAnimationFrame)
    return performance.now()
  }, usable)
}

async function searchOf(path: string) {
  await page.goto(world.origin + path)
  await page.getByRole('main').getByRole('link').first().waitFor()
  return page.getByRole('searchbox').first()
}

/**
 * Without an exact match, 'Copy' would also find 'Copy Section 2', and the first hit could be the
 * wrong button.
 */
function buttonOf(name: string, within: Page | Locator = page) {
  return within.getByRole('button', { name, exact: true }).first()
}

async function press(what: string, target: Locator) {
  await target.waitFor()
  presses.set(what, await slowestAnswer(() => target.click()))
}

/**
 * The click that sets the focus comes before the listeners are added, so only the letters are
 * timed.
 */
async function typeInto(what: string, field: Locator) {
  await field.click()
  letters.set(what, await slowestAnswer(() => field.pressSequentially(TYPED, { delay: LETTER_MS })))
}

/** From a key or a click until what follows is painted. */
async function slowestAnswer(act: () => Promise<unknown>): Promise<number> {
  // The notes live in the document, so the act may change the view but must not load a new
  // document: the handle would be lost with the old one.
  const answers = await page.evaluateHandle(() => {
    // Listeners of earlier calls stay until the next page load, but each call has its own notes,
    // so their times do not mix.
    const noted = { begun: 0, ms: new Array<number>() }
    for (const type of ['keydown', 'click']) {
      // Capturing on the window sees the event before handlers further down can stop it.
      addEventListener(
        type,
        ({ timeStamp }) => {
          noted.begun += 1
          // A frame callback runs before the paint, and the timeout set within it runs after. The
          // event's stamp and performance.now share one clock, so time spent waiting for a busy
          // thread counts as well.
          requestAnimationFrame(() => setTimeout(() => noted.ms.push(performance.now() - timeStamp)))
        },
        { capture: true },
      )
    }
    return noted
  })
  await page.waitForTimeout(LOOK_MS)
  await act()
  return answers.evaluate(async (noted) => {
    // The last key may still await its paint when the act returns, so this goes on until each
    // event noted has its time.
    while (noted.ms.length < noted.begun) await new Promise(requestAnimationFrame)
    return Math.max(...noted.ms)
  })
}
