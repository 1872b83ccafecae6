import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startBrowser } from './testing/fake-pages'
import { openTab } from './testing/fake-tab'
import { createMemoryDisk } from './testing/memory-disk'

beforeEach(() => void vi.useFakeTimers({ now: 0 }))
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const settled = () => vi.advanceTimersByTimeAsync(0)
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1_000)

const allTwelve = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12]

test.each([
  { sent: 'nothing', offlineFrom: 2, left: allTwelve },
  { sent: 'a part', offlineFrom: 7, left: allTwelve },
  { sent: 'all', offlineFrom: 13, left: allTwelve },
  { sent: 'more than was on disk', offlineFrom: 13, crashedAfterS: 0, left: allTwelve },
  { sent: 'too little', offlineFrom: 2, maxPendingBytes: 16, left: [1, 2, 3, 4, 9, 10, 11, 12] },
])(
  'a recording whose page crashed when $sent was sent goes on in the next one',
  async ({ offlineFrom, maxPendingBytes, crashedAfterS = 2, left }) => {
    const browser = startBrowser(createMemoryDisk().disk)
    const first = browser.openPage(maxPendingBytes)
    for (const sample of allTwelve) {
      await seconds(1)
      browser.isOnline = sample < offlineFrom
      first.hear(sample)
    }
    await seconds(crashedAfterS)
    first.crash()

    browser.isOnline = true
    const next = browser.openPage()
    await settled()
    next.hear(13, 14)
    next.endVisit()
    await settled()
    expect([browser.storedSamples(), browser.completedBy]).toEqual([[[...left, 13, 14]], 'page 2'])
  },
)

test('audio of a living page is left to it, which says when all is complete', async () => {
  const browser = startBrowser(createMemoryDisk().disk)
  const first = browser.openPage()
  first.hear(1)
  await settled()
  browser.isOnline = false
  first.hear(2, 3, 4, 5)
  first.giveWay()
  await seconds(3)
  browser.isOnline = true
  const next = browser.openPage()
  next.hear(6)
  next.endVisit()
  await settled()
  expect([browser.storedSamples(), browser.completedBy]).toEqual([[[], [6]], null])
  await seconds(30)
  expect([browser.storedSamples(), browser.completedBy]).toEqual([[[1, 2, 3, 4, 5], [6]], 'page 1'])
})

test('a closed tab that the browser brings back knows nothing more of audio that another one has sent', async () => {
  const browser = startBrowser(createMemoryDisk().disk)
  const returnToTab = openTab()
  const first = browser.openPage()
  browser.isOnline = false
  first.hear(1, 2, 3, 4, 5)
  await seconds(3)
  first.leave()

  browser.isOnline = true
  openTab()
  browser.openPage().endVisit()
  await seconds(3)
  returnToTab()
  browser.openPage()
  await seconds(60)
  expect([browser.storedSamples(), browser.complaints]).toEqual([[[1, 2, 3, 4, 5]], []])
})

test('after a reload, too, the oldest audio gives way to what is said now', async () => {
  const browser = startBrowser(createMemoryDisk().disk)
  openTab()
  browser.isOnline = false
  const first = browser.openPage(16)
  first.hear(1, 2, 3, 4, 5, 6, 7, 8)
  await seconds(3)
  first.leave()
  const next = browser.openPage(16)
  await seconds(1)
  next.hear(9, 10)
  browser.isOnline = true
  next.endVisit()
  await seconds(60)
  // The storage may have the first piece already.
  expect(browser.storedSamples()).toEqual([[1, 2, 3, 4, 7, 8, 9, 10]])
})

test('what the browser has deleted under the page is written to disk again', async () => {
  const wiped = createMemoryDisk().disk
  let disk = createMemoryDisk().disk
  const browser = startBrowser({
    recordings: () => disk.recordings(),
    save: (...about) => disk.save(...about),
    take: (...about) => disk.take(...about),
    remove: (...about) => disk.remove(...about),
  })
  browser.isOnline = false
  const first = browser.openPage()
  first.hear(1, 2, 3)
  await seconds(3)
  disk = wiped
  first.hear(4, 5, 6)
  await seconds(3)
  first.crash()
  browser.isOnline = true
  browser.openPage().endVisit()
  await seconds(60)
  expect([browser.storedSamples(), browser.complaints]).toEqual([[[1, 2, 3, 4, 5, 6]], []])
})

test.each([
  { who: 'somebody else', user: 'Bob', days: 0 },
  { who: 'the same person after a month', user: 'Ann', days: 31 },
])('$who neither sends nor keeps what a crashed page has left', async ({ user, days }) => {
  const { disk, isEmpty } = createMemoryDisk()
  const browser = startBrowser(disk)
  browser.isOnline = false
  const first = browser.openPage()
  first.hear(1, 2, 3, 4)
  await seconds(3)
  first.crash()
  browser.isOnline = true
  browser.user = user
  vi.setSystemTime(days * 86_400_000)
  browser.openPage()
  await seconds(60)
  expect([browser.storedSamples(), browser.complaints, isEmpty()]).toEqual([[], ['lost words of Ann'], true])
})

test('nothing stays on disk after a sign-out, and once all has been sent', async () => {
  const { disk, isEmpty } = createMemoryDisk()
  const browser = startBrowser(disk)
  browser.isOnline = false
  const { hear, queue, endVisit } = browser.openPage()
  hear(1, 2, 3, 4, 5)
  await seconds(3)
  expect(isEmpty()).toBe(false)
  const bringBack = queue.setAside()
  await settled()
  expect(isEmpty()).toBe(true)

  bringBack?.()
  await settled()
  expect(isEmpty()).toBe(false)
  browser.isOnline = true
  endVisit()
  await seconds(3)
  expect([browser.storedSamples(), isEmpty()]).toEqual([[[1, 2, 3, 4, 5]], true])
})

test.each([
  ['fails', () => Promise.reject(new DOMException('', 'QuotaExceededError'))],
  ['never answers', () => new Promise<never>(() => {})],
])('a disk that %s costs no audio', async (_, answer) => {
  const browser = startBrowser({ recordings: answer, save: answer, take: answer, remove: answer })
  const { hear, endVisit } = browser.openPage()
  for (const sample of allTwelve) {
    hear(sample)
    await seconds(1)
  }
  endVisit()
  await seconds(10)
  expect([browser.storedSamples(), browser.completedBy]).toEqual([[allTwelve], 'page 1'])
})
