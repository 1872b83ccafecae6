import type { Locator, Page } from '@playwright/test'
import { usedDevice } from '../fixtures.ts'
import { closeBrowser, openPage, serveProduct } from './support/product.ts'

// A processor six times slower, 300 ms to the backend and 1.5 Mbit/s. Letters are typed and buttons pressed on the pages
// that are open all day, beside a plain field and a plain button; and a chat of 300 messages is opened until one can write
// in it, beside the home page.

const SLOWER = 6
const NETWORK = { offline: false, latency: 300, downloadThroughput: 187_500, uploadThroughput: 187_500 }
const TYPED = 'margaret oconnor knee'
const LETTER_MS = 120
/** Nobody presses a button in the moment in which it appears. */
const LOOK_MS = 2_000
const SAID =
  'Sleeps better since the new tablet, wakes once a night, and **goes back** to sleep within ten minutes.'
const COMPOSER = '[contenteditable=true]'
/** Longer, and an answer feels late. */
const LATE_MS = 200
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
await page.goto(`${world.origin}/chat?chatId=1`)
await page.locator(COMPOSER).waitFor()
await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
await session.send('Network.emulateNetworkConditions', NETWORK)

const home = await openUntil('/', 'h1')
const chat = await openUntil('/chat?chatId=1', COMPOSER)
const plain = await onPlainPage()
const answers = {
  ...(await inLists()),
  ...(await inNote()),
  ...(await whileRecording()),
  ...(await inTemplate()),
  ...(await inCalendar()),
}
await closeBrowser(page)
await close()

const print = (name: string, ms: number) => console.log(`  ${name.padEnd(28)}${ms.toFixed(0).padStart(5)} ms`)
console.log('On a slow laptop, until the page can be used')
print('home', home)
print('a long chat', chat)
console.log('On a slow laptop, the slowest answer to a key or a click')
for (const [name, ms] of Object.entries({ ...plain, ...answers })) print(name, ms)

const late = Math.max(LATE_MS, 2 * Math.max(...Object.values(plain)))
if (Math.max(...Object.values(answers)) > late || chat > MOST_TIMES_HOME * home) {
  throw new Error('A slow laptop waits for the page')
}

async function onPlainPage() {
  await page.goto('about:blank')
  await page.setContent('<input type="search"><button>Press</button>')
  return {
    'plain: letters': await typeInto(page.getByRole('searchbox')),
    'plain: a button': await press('Press'),
  }
}

async function inLists() {
  const inSessions = await typeInto(await searchOf('/visits'))
  const inPatients = await typeInto(await searchOf('/patients'))
  await searchOf('/patients')
  const patient = page.getByRole('main').getByRole('link').first()
  return {
    'sessions: search': inSessions,
    'patients: search': inPatients,
    'patients: open one': await slowestAnswer(() => patient.click()),
  }
}

async function inNote() {
  await page.goto(`${world.origin}/visits/${VISIT_ID}`)
  return {
    "long note: a section's Copy": await press('Copy Section 2'),
    'long note: Copy': await press('Copy'),
    'long note: Edit': await press('Edit', page.getByRole('tabpanel', { name: 'Notes' })),
    'long note: letters': await typeInto(page.getByRole('textbox', { name: 'Section 2' })),
    'long note: Tab': await slowestAnswer(() => page.keyboard.press('Tab')),
    'long note: Done': await press('Done'),
  }
}

async function whileRecording() {
  Object.assign(world.collection('visits').get(VISIT_ID - 1) ?? {}, { status: 'in_progress' })
  await page.goto(`${world.origin}/visits/${VISIT_ID - 1}/session`)
  await press('Resume')
  await press('Show transcription')
  await page.getByRole('log', { name: 'Transcript' }).getByRole('paragraph').first().waitFor()
  return {
    'recording: letters': await typeInto(page.getByRole('textbox', { name: 'In-session notes' })),
    'recording: Pause': await press('Pause'),
  }
}

async function inTemplate() {
  await page.goto(`${world.origin}/note-templates/101/edit`)
  return {
    'template: letters': await typeInto(page.getByRole('textbox', { name: 'Instructions for the AI' })),
  }
}

/** A full week has sixty sessions. */
async function inCalendar() {
  const visits = world.collection('visits')
  for (const { id } of visits.filter(({ id }) => id % 12 > 0)) visits.remove(id)
  await page.goto(`${world.origin}/calendar`)
  const session = page.getByRole('main').getByRole('button', { name: 'Visit ' }).first()
  await session.waitFor()
  const opened = await slowestAnswer(() => session.click())
  await page.keyboard.press('Escape')
  return { 'calendar: open a session': opened, 'calendar: another week': await press('Previous') }
}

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

async function press(name: string, within: Page | Locator = page) {
  const button = within.getByRole('button', { name, exact: true }).first()
  await button.waitFor()
  return slowestAnswer(() => button.click())
}

async function typeInto(field: Locator) {
  await field.click()
  return slowestAnswer(() => field.pressSequentially(TYPED, { delay: LETTER_MS }))
}

/** From a key or a click until what follows is painted. */
async function slowestAnswer(act: () => Promise<unknown>): Promise<number> {
  const answers = await page.evaluateHandle(() => {
    const noted = { begun: 0, ms: new Array<number>() }
    for (const type of ['keydown', 'click']) {
      addEventListener(
        type,
        ({ timeStamp }) => {
          noted.begun += 1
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
    while (noted.ms.length < noted.begun) await new Promise(requestAnimationFrame)
    return Math.max(...noted.ms)
  })
}
