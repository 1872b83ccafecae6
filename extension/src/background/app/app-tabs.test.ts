/*
 * Checks how pages of the application connect, what they hear and what is held for them meanwhile.
 * Fake pages register their ports with a mocked inbox, and a fake clock decides how old a held
 * message is. Ports live in module state that outlasts a test, so each test lets its pages leave
 * at the end.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appSupports, isAppConnected, postToConnectedApps } from './app-ports'
import { broadcastToApp, registerAppPort } from './app-tabs'
import { pageIn, stubBrowser } from '../browser-fixture'

const inbox = { receive: vi.fn(), gone: vi.fn() }
const callStarted = { type: 'call-started', platform: 'zoom' } as const

beforeEach(() => {
  vi.useFakeTimers()
  stubBrowser()
})
// Pending timers run while the clock is still fake, so they cannot reach into the next test.
afterEach(() => {
  vi.runOnlyPendingTimers()
  vi.useRealTimers()
  vi.resetAllMocks()
})

function connect(tabId: number) {
  const page = pageIn(tabId)
  registerAppPort(page.port, inbox)
  return page
}

const startRequested = { type: 'start-session-requested', platform: 'zoom', autoStart: true } as const

// The limits differ by message: the started call is still told at 59,999 ms and dropped at 60,000,
// while the request for a session outlives that and is gone by 300,000.
test.each([
  { afterMs: 59_999, heard: [callStarted, startRequested] },
  { afterMs: 60_000, heard: [startRequested] },
  { afterMs: 300_000, heard: [] },
])('a page that comes after $afterMs ms hears what was held: $heard.length', ({ afterMs, heard }) => {
  broadcastToApp(callStarted)
  broadcastToApp(startRequested)
  vi.advanceTimersByTime(afterMs)
  // Both connect before anything is compared: the first takes what was held, and nothing remains
  // for the second.
  const [first, second] = [connect(1), connect(2)]
  expect(first.heard).toEqual(heard)
  expect(second.heard).toEqual([])
  first.leave()
  second.leave()
})

test('a page that is gone already leaves what was held to the next', () => {
  broadcastToApp(callStarted)
  const lost = pageIn(1)
  // A throwing port makes postToTab return false, which is how the message counts as not delivered
  // and stays held.
  lost.port.postMessage = () => {
    throw new Error('Attempting to use a disconnected port object')
  }
  registerAppPort(lost.port, inbox)
  const next = connect(2)
  expect(next.heard).toEqual([callStarted])
  lost.leave()
  next.leave()
})

test('a page says what it can do; what makes no sense is dropped', () => {
  const page = connect(1)
  page.say({ type: 'app-hello', features: ['background-start'] })
  // Only the first of these fits the message schema. The other two, with a wrong type for live and
  // with no object at all, never reach the inbox.
  for (const message of [{ type: 'focus-call-tab' }, { type: 'session-state', live: 'yes' }, 'hello']) {
    page.say(message)
  }
  expect([appSupports(1, 'background-start'), appSupports(1, 'background-end')]).toEqual([true, false])
  expect(inbox.receive.mock.calls.map(([tabId, { type }]) => `${tabId} ${type}`)).toEqual([
    '1 app-hello',
    '1 focus-call-tab',
  ])
  page.leave()
})

test('a reloaded page takes the place of its old port', () => {
  // The third connection uses tab 1 again and replaces the first port under that id.
  const [old, other, reloaded] = [connect(1), connect(2), connect(1)]
  // The old port's late goodbye must not remove its successor, so it is ignored and gone is not
  // called.
  old.leave()
  expect(inbox.gone).not.toHaveBeenCalled()
  postToConnectedApps(callStarted)
  expect([old, other, reloaded].map(({ heard }) => heard.length)).toEqual([0, 1, 1])
  reloaded.leave()
  other.leave()
  expect(inbox.gone.mock.calls).toEqual([[1], [2]])
  expect(isAppConnected()).toBe(false)
})

test('while a page is connected the worker is kept running, and not for longer', () => {
  // A call to an extension API restarts the idle time after which Chrome stops a worker, so the
  // calls counted here are what keeps it running.
  const callBrowser = vi.spyOn(chrome.runtime, 'getPlatformInfo')
  const page = connect(1)
  vi.advanceTimersByTime(60_000)
  expect(callBrowser).toHaveBeenCalledTimes(3)
  page.leave()
})
