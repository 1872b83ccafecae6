/*
 * Checks the queue that keeps usage events while no page of the application is connected. Events
 * are tracked or planted in stubbed session storage, then two pages connect one after the other,
 * and what each heard shows what was kept, in which order, and that nothing is sent twice.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { flushQueuedEvents, trackEvent } from './analytics'
import { registerAppPort } from './app-tabs'
import { pageIn, stubBrowser } from '../browser-fixture'

const HOUR_MS = 3_600_000
const opened = { event: 'extension_app_opened', platform: 'zoom' } as const

// The clock starts at hour 100, which leaves room for events dated in the past.
beforeEach(() => void vi.useFakeTimers({ now: 100 * HOUR_MS }))
afterEach(() => void vi.useRealTimers())

/** What a page hears that connects now, and a second one after it. */
async function connect() {
  const pages = [pageIn(1), pageIn(2)]
  for (const [index, page] of pages.entries()) {
    registerAppPort(page.port, { receive: () => undefined, gone: () => undefined })
    // Registering a port does not send the queue by itself, so the flush is called for each tab.
    await flushQueuedEvents(index + 1)
    page.leave()
  }
  return pages.map(({ heard }) => heard)
}

test('events wait for a page, each with its own time, and go out once', async () => {
  const stored = stubBrowser()
  trackEvent(opened)
  // The async variant also lets the pending storage write go through.
  await vi.advanceTimersByTimeAsync(HOUR_MS)
  trackEvent({ ...opened, platform: null })
  expect(await connect()).toEqual([
    [
      { type: 'extension-analytics', analytics: opened, occurredAt: 100 * HOUR_MS },
      { type: 'extension-analytics', analytics: { ...opened, platform: null }, occurredAt: 101 * HOUR_MS },
    ],
    [],
  ])
  // An emptied queue is removed from storage, not kept as an empty list, so only the last tab's id
  // is left.
  expect(stored).toEqual({ appTabId: 2 })
})

test('the last fifty are kept', async () => {
  stubBrowser()
  // Events come one millisecond apart. Of 55 the first five go, so the oldest one left was tracked
  // at 5 ms.
  for (let count = 0; count < 55; count += 1) {
    trackEvent(opened)
    vi.advanceTimersByTime(1)
  }
  const [heard = []] = await connect()
  expect(heard).toHaveLength(50)
  expect(heard[0]).toMatchObject({ occurredAt: 100 * HOUR_MS + 5 })
})

test('what is a day old, or no event of ours, is dropped', async () => {
  // One hour old, so age is no reason to drop these. The entry of hour 76 is exactly 24 hours old
  // and already too old, as the limit itself is excluded. An extra field such as url drops the
  // whole entry.
  const at = 99 * HOUR_MS
  stubBrowser({
    analyticsQueue: [
      { at: 76 * HOUR_MS, analytics: opened },
      { at, analytics: { ...opened, url: 'https://zoom.us/j/123456789' } },
      { at, analytics: { event: 'extension_danced' } },
      { at, analytics: opened },
    ],
  })
  const [heard] = await connect()
  expect(heard).toEqual([{ type: 'extension-analytics', analytics: opened, occurredAt: at }])
})
