import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { randomNumbers } from '@/config/testing/random-numbers'
import { randomPlan, shrink, type Step } from '@/testing/random-sessions/random-plan'
import { startBrowser } from './testing/fake-pages'
import { openTab } from './testing/fake-tab'
import { createMemoryDisk } from './testing/memory-disk'

/** `SESSIONS=5000 npx vitest run --project rules random-pages` looks further. */
const SESSIONS = Number(process.env.SESSIONS ?? 100)

const WORD_MS = 250
/** Pages write to disk every two seconds, which takes a moment. */
const LOST_IN_CRASH_MS = 2_500

beforeEach(() => void vi.useFakeTimers({ now: 0 }))
afterAll(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

function startVisit(random: (below: number) => number) {
  const delay = (longestMs: number) => () =>
    new Promise<void>((resolve) => void setTimeout(resolve, random(longestMs)))
  const { disk, isEmpty } = createMemoryDisk(delay(50))
  const browser = startBrowser(disk, delay(300))
  const pages = [browser.openPage()]
  return {
    browser,
    pages,
    isDiskEmpty: isEmpty,
    page: () => pages.at(-1) ?? browser.openPage(),
    openNext: async () => {
      await pass(random(100))
      pages.push(browser.openPage())
      await pass(random(1_000))
    },
    /** When each word was said. */
    saidAt: new Array<number>(),
    mayBeLost: new Set<number>(),
    problems: new Array<string>(),
  }
}

const HAPPENINGS: Record<string, (visit: ReturnType<typeof startVisit>) => unknown> = {
  'nothing for a while': () => pass(40_000),
  'the network goes or comes back': ({ browser }) => (browser.isOnline = !browser.isOnline),
  'the page is reloaded': ({ page, openNext }) => {
    page().leave()
    return openNext()
  },
  'the page crashes': ({ page, openNext, saidAt, mayBeLost }) => {
    for (const [word, at] of saidAt.entries()) if (at > Date.now() - LOST_IN_CRASH_MS) mayBeLost.add(word)
    page().crash()
    return openNext()
  },
  'another page goes on': ({ page, openNext }) => {
    page().giveWay()
    return openNext()
  },
  'the clinician signs out and in again': async ({ browser, page, pages, isDiskEmpty, problems }) => {
    void page().queue.pump()
    await pass(5_000)
    browser.user = undefined
    const bringBack = pages.map(({ queue }) => queue.setAside())
    await pass(1_000)
    if (!isDiskEmpty()) problems.push('audio stayed on disk')
    browser.user = 'Ann'
    for (const goOn of bringBack) goOn?.()
    await pass(1_000)
  },
}

/** Records a visit to which all this happens, and gives what is wrong with the stored audio. */
async function record(plan: Step[]) {
  openTab()
  const visit = startVisit(randomNumbers(plan.length))
  const { browser, page, saidAt, mayBeLost, isDiskEmpty, problems } = visit
  for (const { happens, words } of plan) {
    await HAPPENINGS[happens]?.(visit)
    for (let count = 0; count < words; count += 1) {
      page().hear(saidAt.length)
      saidAt.push(Date.now())
      await pass(WORD_MS)
    }
  }
  browser.isOnline = true
  await pass(60_000)
  page().endVisit()
  await pass(600_000)

  const stored = browser.storedSamples().flat()
  const lost = [...saidAt.keys()].filter((word) => !stored.includes(word) && !mayBeLost.has(word))
  if (lost.length > 0) problems.push(`lost: ${lost.join(' ')}`)
  const once = [...new Set(stored)]
  // What an earlier page could only send later is heard later.
  const isOneAfterAnother = plan.every(({ happens }) => happens !== 'another page goes on')
  const expected = isOneAfterAnother ? once.toSorted((one, other) => one - other) : once
  if (stored.join(' ') !== expected.join(' ')) problems.push(`twice or out of order: ${stored.join(' ')}`)
  if (saidAt.length > 0 && browser.completedBy === null) problems.push('never complete')
  if (!isDiskEmpty()) problems.push('audio is left on disk')
  vi.clearAllTimers()
  return [...problems, ...browser.complaints]
}

test('whatever happens to the pages that record a visit, its audio arrives once and in order', async () => {
  for (let seed = 1; seed <= SESSIONS; seed += 1) {
    const plan = randomPlan(seed, Object.keys(HAPPENINGS))
    if ((await record(plan)).length === 0) continue
    const shortest = await shrink(plan, async (shorter) => (await record(shorter)).length > 0)
    expect({ seed, shortest, problems: await record(shortest) }).toEqual({ problems: [] })
  }
})
