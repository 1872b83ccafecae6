import type { Locator } from '@playwright/test'
import { usedDevice } from '../fixtures.ts'
import { closeBrowser, openPage, serveProduct } from './support/product.ts'

// A processor six times slower, 300 ms to the backend and 1.5 Mbit/s. Letters are typed into the searches of both long
// lists, beside a plain field; and a chat of 300 messages is opened until one can write in it, beside the home page.

const SLOWER = 6
const NETWORK = { offline: false, latency: 300, downloadThroughput: 187_500, uploadThroughput: 187_500 }
const TYPED = 'margaret oconnor knee'
const LETTER_MS = 120
const COMPOSER = '[contenteditable=true]'
/** Longer, and a letter feels late. */
const LATE_MS = 200
/** How much longer than the home page a chat may take. */
const MOST_TIMES_HOME = 1.5

const { world, close } = await serveProduct()
world.reset('many')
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
const letters = {
  'plain field': await typeInto(await plainField()),
  'search of patients': await typeInto(await searchOf('/patients')),
  'search of sessions': await typeInto(await searchOf('/visits')),
}
await closeBrowser(page)
await close()

console.log(`On a slow laptop, until the page can be used
  home              ${home.toFixed(0).padStart(5)} ms
  a long chat       ${chat.toFixed(0).padStart(5)} ms
On a slow laptop, the slowest of ${TYPED.length} letters`)
for (const [name, slowest] of Object.entries(letters))
  console.log(`  ${name.padEnd(18)}${slowest.toFixed(0).padStart(5)} ms`)

const { 'plain field': plain, ...searches } = letters
if (Math.max(...Object.values(searches)) > Math.max(LATE_MS, 2 * plain) || chat > MOST_TIMES_HOME * home) {
  throw new Error('A slow laptop waits for the page')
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

async function plainField() {
  await page.goto('about:blank')
  await page.setContent('<input type="search">')
  return page.getByRole('searchbox')
}

/** The slowest letter, from its key until it is painted. */
async function typeInto(field: Locator): Promise<number> {
  await field.click()
  const waits = await field.evaluateHandle((input) => {
    const painted: number[] = []
    input.addEventListener('keydown', ({ timeStamp }) =>
      requestAnimationFrame(() => setTimeout(() => painted.push(performance.now() - timeStamp))),
    )
    return painted
  })
  await field.pressSequentially(TYPED, { delay: LETTER_MS })
  return waits.evaluate(async (painted, count) => {
    while (painted.length < count) await new Promise(requestAnimationFrame)
    return Math.max(...painted)
  }, TYPED.length)
}
