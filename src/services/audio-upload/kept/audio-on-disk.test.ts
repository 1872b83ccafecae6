import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startBrowser } from './testing/fake-pages'
import { createMemoryDisk } from './testing/memory-disk'

beforeEach(() => void vi.useFakeTimers({ now: 0 }))
afterEach(() => void vi.useRealTimers())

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

test('somebody else neither sends nor keeps what a crashed page has left', async () => {
  const { disk, isEmpty } = createMemoryDisk()
  const browser = startBrowser(disk)
  browser.isOnline = false
  const first = browser.openPage()
  first.hear(1, 2, 3, 4)
  await seconds(3)
  first.crash()
  browser.isOnline = true
  browser.user = 'Bob'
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
