/*
 * Fills the local store with 200 visits in the current week and opens the calendar in two
 * browsers, one of which then has its entries swapped for empty boxes. Both are scrolled by turns,
 * and the least figure over the turns is kept for each. The store has to be filled before a page
 * opens, since opening waits for the first session's button. The run fails when the calendar's
 * main thread works for more than half a frame per frame, about 8.3 ms.
 */
import type { Page } from '@playwright/test'
import { newVisit } from '../../local/domains/visit/stored.ts'
import { framesWhile } from './support/frames.ts'
import { readProcessorTime } from './support/processor-time.ts'
import { closeBrowser, openPage, serveProduct } from './support/product.ts'

// A full week of the calendar is scrolled, beside as many plain boxes in the same place.

const ENTRIES = 200
const DAYS = 7
const SETTLE_MS = 1_500
const WHEEL_STEPS = 120
const WHEEL_STEP_PX = 40
const FRAME_MS = 1_000 / 60
const TURNS = 6

type Scroll = { dropped: number; workMs: number }

const { world, close } = await serveProduct()

function fillWeek() {
  const visits = world.collection('visits')
  const events = world.collection('calendar_events')
  for (const { id } of visits.filter(() => true)) visits.remove(id)
  for (const { id } of events.filter(() => true)) events.remove(id)
  const today = new Date()
  // Days since Monday are taken off the date, with Sunday as the last day: getDay 0 gives 6,
  // Wednesday's 3 gives 2. Early in a month the result can be zero or negative, which the Date
  // constructor carries into the month before.
  const monday = today.getDate() - ((today.getDay() + 6) % 7)
  for (let index = 0; index < ENTRIES; index += 1) {
    // Pairs that overlap: as many blocks as there are sessions.
    const minute = Math.floor(index / DAYS / 2) * 60 + (Math.floor(index / DAYS) % 2) * 15 + 6 * 60
    // Takes minutes after the start, and Date turns the sum into hours. Entries 0 and 7 both fall
    // on Monday, at 06:00 and 06:15, so they overlap; entry 14 starts at 07:00. The last, 199,
    // starts at 20:00, so none runs past midnight.
    const startOf = (length: number) =>
      new Date(
        today.getFullYear(),
        today.getMonth(),
        monday + (index % DAYS),
        0,
        minute + length,
      ).toISOString()
    visits.put({
      id: 1_000 + index,
      ...newVisit({ user_id: 1, team_id: 1, start_date: startOf(0), created_at: startOf(0) }),
      name: `Session ${index + 1}`,
      end_date: startOf(45),
    })
  }
}

async function scroll(page: Page) {
  const readTime = await readProcessorTime(page)
  // Wheel events go to what lies under the pointer, so it has to rest over the calendar first.
  await page.mouse.move(700, 600)
  const before = await readTime()
  const frames = await framesWhile(page, async () => {
    for (let step = 0; step < WHEEL_STEPS; step += 1) {
      // Sixty steps down and sixty up, 2,400 px each way: a turn that meets no end of the area
      // finishes where it began.
      await page.mouse.wheel(0, step < WHEEL_STEPS / 2 ? WHEEL_STEP_PX : -WHEEL_STEP_PX)
      await page.waitForTimeout(FRAME_MS)
    }
  })
  const { mainThread } = await readTime()
  // A frame counts as dropped when it took more than 25 ms. The work is a mean: 0.36 s of thread
  // time over 120 frames gives 3 ms.
  return {
    dropped: frames.filter((ms) => ms > 1.5 * FRAME_MS).length,
    workMs: ((mainThread - before.mainThread) * 1_000) / frames.length,
  }
}

/** The same boxes without anything in them. */
const showPlainBoxes = (page: Page) =>
  page.evaluate(() => {
    const area = document.querySelector('[data-calendar-scroll-area]')
    if (!area) throw new Error('There is no calendar')
    const top = area.scrollTop
    // All blocks are measured before the swap below, because an element that has left the page has
    // no size or place.
    const plain = [...area.querySelectorAll('[data-slot=card-button]')].map((block) => {
      const { left, top, width, height } = block.getBoundingClientRect()
      const box = document.createElement('div')
      const at = { left: left - area.getBoundingClientRect().left, top: top + area.scrollTop }
      box.style.cssText = `position:absolute;border:1px solid;left:${at.left}px;top:${at.top}px;width:${width}px;height:${height}px`
      return box
    })
    const sheet = document.createElement('div')
    // Absolutely placed boxes give their parent no height, so the sheet gets the height that the
    // calendar had to scroll.
    sheet.style.cssText = `position:relative;height:${area.scrollHeight}px`
    sheet.append(...plain)
    area.replaceChildren(sheet)
    area.scrollTop = top
    return plain.length
  })

fillWeek()
const openWeek = async () => {
  const page = await openPage(`${world.origin}/calendar`)
  await page.getByRole('button', { name: /Session 1\b/ }).waitFor()
  await page.waitForTimeout(SETTLE_MS)
  return page
}
const [week, plain] = [await openWeek(), await openWeek()]
const boxes = await showPlainBoxes(plain)

// By turns, so that both meet the same machine; the best time is what the page itself needs.
const results = { calendar: [] as Scroll[], 'plain boxes': [] as Scroll[] }
for (let turn = 0; turn < TURNS; turn += 1) {
  results.calendar.push(await scroll(week))
  results['plain boxes'].push(await scroll(plain))
}
await Promise.all([week, plain].map(closeBrowser))
await close()

/**
 * Each figure is picked by itself, so the two printed for a page may come from different turns.
 */
const least = (scrolls: Scroll[], figure: keyof Scroll) => Math.min(...scrolls.map((it) => it[figure]))
console.log(
  `While a week with ${boxes} entries is scrolled: dropped frames, and the page's work for each frame`,
)
for (const [name, scrolls] of Object.entries(results)) {
  console.log(`  ${name.padEnd(13)}${least(scrolls, 'dropped')}  ${least(scrolls, 'workMs').toFixed(1)} ms`)
}
// Frames are also dropped by a busy machine; the page's own work is the same on any.
if (least(results.calendar, 'workMs') > FRAME_MS / 2) throw new Error('A full week does not scroll smoothly')
