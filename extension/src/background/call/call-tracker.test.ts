import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CallRooms } from './call-record'
import { createCallTracker } from './call-tracker'

const MEET = 'https://meet.google.com/abc-defg-hij'
const ZOOM = 'https://zoom.us/j/123456789'
const ELSEWHERE = 'https://example.test/'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function watch(rooms: CallRooms = {}, dealWith = (_tabId: number): Promise<void> | undefined => undefined) {
  const heard: string[] = []
  const tracker = createCallTracker({
    onSignal: async ({ type }, { room, tabId }) => {
      heard.push(`${type} ${room.platform} ${tabId}`)
      await dealWith(tabId)
    },
    onMoved: async (oldTabId, newTabId) => heard.push(`moved ${oldTabId} ${newTabId}`),
    store: { read: async () => rooms, write: async (next) => (rooms = next) },
  })
  const loudTabs = new Set<number>()
  const show = (id: number, url: string, incognito = false) =>
    tracker.observe({ id, url, incognito, audible: loudTabs.has(id) })
  const sound = async (tabId: number, isHeard: boolean) => {
    if (isHeard) loudTabs.add(tabId)
    else loudTabs.delete(tabId)
    await tracker.listen(tabId, isHeard)
  }
  return { tracker, show, sound, heard, stored: () => rooms }
}

test('a call starts once, and ends three seconds after its tab went elsewhere', async () => {
  const { show, heard, stored } = watch()
  for (const url of [ELSEWHERE, MEET, `${MEET}?authuser=1`]) await show(1, url)
  expect(heard).toEqual(['call-started google-meet 1'])
  expect(stored()).toEqual({ 1: 'google-meet' })

  await show(1, ELSEWHERE)
  await vi.advanceTimersByTimeAsync(2_000)
  await show(1, `${ELSEWHERE}next`) // does not start the wait again
  await vi.advanceTimersByTimeAsync(999)
  expect(heard).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(heard).toEqual(['call-started google-meet 1', 'call-ended google-meet 1'])
  expect(stored()).toEqual({})
})

test('a call page may pass through another address', async () => {
  const { show, heard } = watch()
  await show(1, MEET)
  await show(1, ELSEWHERE)
  await vi.advanceTimersByTimeAsync(1_500)
  await show(1, MEET)
  await vi.advanceTimersByTimeAsync(6_000)
  expect(heard).toEqual(['call-started google-meet 1'])
})

test('a call page that is back in time keeps its call, also while another call is still being dealt with', async () => {
  let finishOther = () => {}
  const { show, heard } = watch({ 1: 'google-meet' }, (tabId) =>
    tabId === 2 ? new Promise<void>((resolve) => (finishOther = resolve)) : undefined,
  )
  await show(1, ELSEWHERE)
  void show(2, ZOOM)
  await vi.advanceTimersByTimeAsync(2_000)
  void show(1, MEET)
  await vi.advanceTimersByTimeAsync(2_000)
  finishOther()
  await vi.advanceTimersByTimeAsync(6_000)
  expect(heard).toEqual(['call-started zoom 2'])
})

const TEAMS = 'https://teams.microsoft.com/meet/2345678901234?p=x'
const TEAMS_CLIENT = 'https://teams.microsoft.com/v2/'

const WEBEX = 'https://clinic.webex.com/meet/lopez'

test.each([
  { address: 'the platform’s own page', joined: TEAMS, later: TEAMS_CLIENT, news: [] },
  { address: 'one that we don’t know', joined: WEBEX, later: 'https://clinic.webex.com/a/page', news: [] },
  { address: 'that of another site', joined: MEET, later: ELSEWHERE, news: ['call-ended', 'call-started'] },
])(
  'silence ends no call that goes on at $address, or is taken back by the next voice',
  async ({ joined, later, news }) => {
    const { show, sound, heard } = watch()
    await show(1, joined)
    await sound(1, true)
    await show(1, later)
    await vi.advanceTimersByTimeAsync(600_000)
    await sound(1, false)
    await vi.advanceTimersByTimeAsync(299_999)
    expect(heard).toHaveLength(1)
    await vi.advanceTimersByTimeAsync(1_000)
    await sound(1, true)
    await vi.advanceTimersByTimeAsync(5_000)
    expect(heard.map((signal) => signal.split(' ')[0])).toEqual(['call-started', ...news])
  },
)

test('whoever waits for a late patient on the platform’s own page is in a call, and chimes change nothing', async () => {
  const { show, sound, heard } = watch()
  await show(1, TEAMS_CLIENT)
  expect(heard).toEqual([])
  await show(1, TEAMS)
  await show(1, TEAMS_CLIENT)
  for (const isHeard of [true, false]) {
    await sound(1, isHeard)
    await vi.advanceTimersByTimeAsync(3_000)
  }
  await vi.advanceTimersByTimeAsync(600_000)
  expect(heard).toEqual(['call-started microsoft-teams 1'])
})

test('another room in the same tab is another call, also on the way through other addresses', async () => {
  const { show, heard, stored } = watch()
  await show(1, MEET)
  await show(1, 'https://meet.google.com/xyz-defg-hij')
  await show(1, ELSEWHERE)
  await show(1, ZOOM)
  await vi.advanceTimersByTimeAsync(6_000)
  expect(heard).toEqual([
    'call-started google-meet 1',
    'call-ended google-meet 1',
    'call-started google-meet 1',
    'call-ended google-meet 1',
    'call-started zoom 1',
  ])
  expect(JSON.stringify(stored())).toBe('{"1":"zoom"}')
})

test('a worker that was stopped learns from the tabs which rooms they are in', async () => {
  const { tracker, show, heard } = watch({ 1: 'google-meet' })
  await tracker.reconcile(async () => [{ id: 1, url: MEET, incognito: false }])
  expect(heard).toEqual([])
  await show(1, 'https://meet.google.com/xyz-defg-hij')
  expect(heard).toEqual(['call-ended google-meet 1', 'call-started google-meet 1'])
})

test('a closed tab ends its own call at once; one without a call, or incognito, ends none', async () => {
  const { tracker, show, heard } = watch()
  await Promise.all([show(1, MEET), show(2, ZOOM), show(3, ELSEWHERE), show(4, MEET, true)])
  heard.length = 0
  for (const tabId of [1, 3, 4]) await tracker.forget(tabId)
  expect(heard).toEqual(['call-ended google-meet 1'])
})

test('a call follows its tab when the browser replaces it', async () => {
  const { tracker, show, heard } = watch({ 1: 'google-meet' })
  await tracker.replace(7, 1)
  await show(7, MEET)
  await tracker.forget(7)
  expect(heard).toEqual(['moved 1 7', 'call-ended google-meet 7'])
})

test('a look at all tabs ends calls that are gone before it starts new ones', async () => {
  const { tracker, heard } = watch({ 1: 'google-meet' })
  await tracker.reconcile(async () => [
    { id: 2, url: ZOOM, incognito: false },
    { id: 3, url: MEET, incognito: true },
  ])
  expect(heard).toEqual(['call-ended google-meet 1', 'call-started zoom 2'])
})
