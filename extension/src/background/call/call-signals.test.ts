import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { registerAppPort } from '../app/app-tabs'
import { forgetAppTab, receiveSessionState } from '../app/reported-sessions'
import { pageIn, stubBrowser } from '../browser-fixture'
import { followSessionChange } from '../follow-session'
import { callRoomStore } from './active-call'
import { createCallTracker } from './call-tracker'
import { followClinician, handleCallSignal } from './follow-clinician'
import { seenRooms } from './seen-rooms'
import { assumeTabWasHeard, forgetTabSound, tabSoundChanged } from './tab-sound'

const PAGE = 9
const MEET = 'https://meet.google.com/abc-defg-hij'
const NEXT_PATIENT = 'https://meet.google.com/xyz-defg-hij'
/** Of the same platform, but in two forms: nothing in one can be compared with the other. */
const OLD_LINK = 'https://teams.microsoft.com/l/meetup-join/19%3ameeting_abc%40thread.v2/0'
const NEW_LINK = 'https://teams.microsoft.com/meet/2345678901'

/** Over which tabs the popup opened by itself. */
const offers: number[] = []
/** The tab that the clinician looks at and hears. */
let heardTabId: number | null = null
/** The tab from which all others were opened. */
let openerTabId: number | undefined

beforeEach(() => {
  stubBrowser()
  offers.length = 0
  heardTabId = null
  openerTabId = undefined
  seenRooms.clear()
  Object.assign(chrome, {
    action: {
      setPopup: async () => undefined,
      openPopup: async ({ windowId }: { windowId: number }) => void offers.push(windowId),
    },
    tabs: {
      get: async (id: number) => ({
        id,
        windowId: id,
        active: true,
        audible: id === heardTabId,
        openerTabId,
      }),
      query: async () => (heardTabId === null ? [] : [{ id: heardTabId }]),
    },
    windows: { get: async () => ({ focused: true }) },
  })
})
afterEach(() => void vi.useRealTimers())

/** What a page that records the call on tab 1 hears of the calls after it, until its session is over. */
async function hearAfterwards(events: (calls: Calls) => Promise<unknown>, recorded = MEET) {
  const page = pageIn(PAGE)
  registerAppPort(page.port, { receive: () => undefined, gone: () => undefined })
  const tracker = createCallTracker({
    onSignal: handleCallSignal,
    onMoved: async () => undefined,
    store: callRoomStore,
    isHeard: async () => false,
    seenRooms,
  })
  const calls = {
    open: (id: number, url: string) => tracker.observe({ id, url, incognito: false }),
    close: tracker.forget,
  }
  await calls.open(1, recorded)
  receiveSessionState(PAGE, { live: true, recordingStartedAt: 1 })
  page.heard.length = 0
  offers.length = 0
  await events(calls)
  forgetAppTab(PAGE)
  await followSessionChange()
  page.leave()
  const heard = page.heard.map((push) =>
    'otherCall' in push && push.otherCall ? 'other call-started' : push.type,
  )
  return [...heard, ...offers.map((tabId) => `then an offer on ${tabId}`)]
}
type Calls = { open: (tabId: number, url: string) => Promise<void>; close: (tabId: number) => Promise<void> }

test.each<[string, (calls: Calls) => Promise<unknown>, string[]]>([
  [
    'the next patient, in the same tab',
    ({ open }) => open(1, NEXT_PATIENT),
    ['call-ended', 'other call-started', 'then an offer on 1'],
  ],
  [
    'the next patient, in a new tab',
    async ({ open, close }) => [await close(1), await open(2, NEXT_PATIENT)],
    ['call-ended', 'other call-started', 'then an offer on 2'],
  ],
  [
    'the same call again, in a new tab',
    async ({ open, close }) => [await close(1), await open(2, MEET)],
    ['call-ended', 'call-started', 'call-tab-moved'],
  ],
  [
    'the same call in a second tab, before the first is closed',
    async ({ open, close }) => [await open(2, MEET), await close(1)],
    ['call-tab-moved'],
  ],
  [
    'a call beside it, from beginning to end',
    async ({ open, close }) => [await open(2, NEXT_PATIENT), await close(2)],
    [],
  ],
  [
    'the next patient in the same tab, with a third call open beside it',
    async ({ open }) => [await open(2, 'https://zoom.us/j/123456789'), await open(1, NEXT_PATIENT)],
    ['call-ended', 'other call-started', 'then an offer on 1'],
  ],
  [
    'the next patient, then the first one again',
    async ({ open }) => [await open(1, NEXT_PATIENT), await open(2, MEET)],
    ['call-ended', 'other call-started', 'call-started', 'call-tab-moved'],
  ],
])('a page that records a call hears of %s', async (_what, events, heard) => {
  expect(await hearAfterwards(events)).toEqual(heard)
})

test('the next patient, who has another form of link, is not taken for the one before', async () => {
  const heard = await hearAfterwards(
    async ({ open, close }) => [await close(1), await open(2, NEW_LINK)],
    OLD_LINK,
  )
  expect(heard).toEqual(['call-ended', 'other call-started', 'then an offer on 2'])
})

test.each([
  ['was heard until then', () => [tabSoundChanged(1, true), tabSoundChanged(1, false)]],
  ['was heard before the worker was stopped', () => [seenRooms.delete(1), assumeTabWasHeard(1)]],
])(
  'the next patient is not taken for the one who %s, though their links cannot be compared',
  async (_, hear) => {
    vi.useFakeTimers({ toFake: ['Date'] })
    const heard = await hearAfterwards(async ({ open }) => {
      hear()
      await open(2, NEW_LINK)
      vi.setSystemTime(Date.now() + 30_000)
      heardTabId = 2
      await followClinician()
    }, OLD_LINK)
    forgetTabSound(1)
    expect(heard.slice(0, 2)).toEqual(['call-ended', 'other call-started'])
  },
)

test.each([
  ['the next patient’s, unless it was opened from there', undefined, 'call-ended'],
  ['the same one, when it was opened from there', 1, 'call-tab-moved'],
])('a call beside one in which nobody was heard yet is %s', async (_, opener, news) => {
  const heard = await hearAfterwards(async ({ open }) => {
    await open(2, NEW_LINK)
    openerTabId = opener
    heardTabId = 2
    await followClinician()
  }, OLD_LINK)
  expect(heard[0]).toBe(news)
})
