/*
 * Drives the port, link, request and alert code against a fake extension that records what is
 * posted to it, with faked timers so that waits can be stepped through to the millisecond.
 * openLink joins the two: tests change the session through become, speak as the extension through
 * tell and leave, and read the outcome in ports, which holds one list per opened port. The current
 * port is a module variable and the query cache is shared, so both outlast a test unless something
 * replaces or clears them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { queryClient } from '@/config/queries/query-client'
import { standIn } from '@/config/testing/stand-in'
import { userQueries, type CurrentUser } from '@/services/users'
import type { SessionState } from '../messages/app-messages'
import { pingResponseSchema } from '../messages/web-requests'
import { extensionStatusQuery } from '../status/status-query'
import { offerAlertToExtension } from './alerts'
import { connectExtensionPort } from './port'
import {
  BrowserExtensionUnavailableError,
  fetchExtensionStatus,
  sendExtensionRequest,
  type ExtensionProbe,
} from './requests'
import type { ExtensionPort, ExtensionRuntime } from './runtime'
import { createExtensionSessionStateLink } from './session-state-link'

beforeEach(() => vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  queryClient.clear()
})

/** An extension that keeps what it hears on its newest port. */
function fakeExtension() {
  const ports: unknown[][] = []
  // Each connect overwrites these two through addListener, so tell and leave reach the newest port
  // only. Calling leave twice on one port is harmless, because connectExtensionPort reports a
  // disconnect once.
  let tell = (_message: unknown) => {}
  let leave = () => {}
  const connect = (): ExtensionPort => {
    const heard: unknown[] = []
    ports.push(heard)
    return {
      postMessage: (message) => heard.push(message),
      disconnect: () => {},
      onMessage: { addListener: (listener) => (tell = listener) },
      onDisconnect: { addListener: (listener) => (leave = listener) },
    }
  }
  return {
    runtime: { connect, sendMessage: () => {} } satisfies ExtensionRuntime,
    ports,
    tell: (message: unknown) => tell(message),
    leave: () => leave(),
  }
}

const recording: SessionState = {
  live: true,
  recordingStartedAt: 1_000,
  recordedSeconds: 0,
  paused: false,
  interrupted: false,
  interruptedByMicrophone: false,
  interruptionCause: null,
}
/**
 * Spelled out, so a change to APP_FEATURE shows up here. With nobody in the query cache userId is
 * undefined, which toEqual treats like a missing key.
 */
const hello = { type: 'app-hello', features: ['background-start', 'background-end', 'instant-session'] }

function openLink() {
  const extension = fakeExtension()
  const page = new EventTarget()
  vi.stubGlobal('window', page)
  let session = recording
  const link = createExtensionSessionStateLink({
    onPush: () => {},
    readSessionState: () => session,
    connect: (listeners) => connectExtensionPort(listeners, extension.runtime),
  })
  const become = (change: Partial<SessionState>) => {
    // A new object each time keeps the shared recording intact for the expected values.
    session = { ...session, ...change }
    link.sessionStateChanged()
  }
  return { extension, link, become, lookAtPage: () => page.dispatchEvent(new Event('focus')) }
}

test('tells of the session once for each change that the extension shows', () => {
  const { extension, become } = openLink()
  // Posts nothing by itself, since newsIn leaves this field out of the comparison. It travels with
  // the next change, so three calls of become give one further message.
  become({ interruptedByMicrophone: true })
  become({ paused: true, recordingStartedAt: null, recordedSeconds: 40 })
  become({})
  expect(extension.ports).toEqual([
    [
      hello,
      { type: 'session-state', ...recording },
      {
        type: 'session-state',
        ...recording,
        interruptedByMicrophone: true,
        paused: true,
        recordingStartedAt: null,
        recordedSeconds: 40,
      },
    ],
  ])
})

test('greets an extension that was reloaded after a second, and tells it of user and session again', () => {
  const { extension, become } = openLink()
  queryClient.setQueryData(userQueries.me.queryKey, standIn<CurrentUser>({ id: 7 }))
  extension.tell({ type: 'extension-state' })
  extension.leave()
  // No port is open now, so this post reaches nobody. The new port still gets the paused state,
  // because open reads the session afresh.
  become({ paused: true })
  vi.advanceTimersByTime(999)
  expect(extension.ports).toHaveLength(1)
  vi.advanceTimersByTime(1)
  expect(extension.ports[1]).toEqual([
    { ...hello, userId: 7 },
    { type: 'session-state', ...recording, paused: true },
  ])
})

test('rests after eight tries in vain until somebody looks at the page', () => {
  const { extension, link, lookAtPage } = openLink()
  // The waits double from 1 s and stop growing at 30 s: 1, 2, 4, 8, 16, 30, 30 and 30, together
  // 121 s. So 600 s are ample for all eight retries, and the first port plus eight makes nine. The
  // extension never speaks here, as any valid push but alert-applied would set the count back to
  // 0.
  for (let waited = 0; waited < 600; waited += 1) {
    extension.leave()
    vi.advanceTimersByTime(1_000)
  }
  expect(extension.ports).toHaveLength(9)
  lookAtPage()
  expect(extension.ports).toHaveLength(10)
  // Closing aborts the signal, which removes the focus listener and stops retryLater, so neither a
  // lost port nor a look at the page opens an eleventh.
  link.close()
  extension.leave()
  lookAtPage()
  vi.advanceTimersByTime(600_000)
  expect(extension.ports).toHaveLength(10)
})

test.each([
  { reply: { type: 'pong', version: '1.2.0' }, lastError: undefined, isInstalled: true },
  { reply: { type: 'pong' }, lastError: undefined, isInstalled: false },
  { reply: undefined, lastError: 'Could not establish connection.', isInstalled: false },
  { reply: 'never', lastError: undefined, isInstalled: false },
])('an extension that answers $reply is there: $isInstalled', async ({ reply, lastError, isInstalled }) => {
  const runtime: ExtensionRuntime = {
    ...fakeExtension().runtime,
    lastError,
    // For 'never' the callback is not called at all, and only the 1,500 ms limit ends the ping.
    // The other cases reply at once and fail, if they do, on lastError or the schema.
    sendMessage: (_id, _request, onReply) => reply === 'never' || onReply(reply),
  }
  const probe = fetchExtensionStatus(runtime)
  await vi.advanceTimersByTimeAsync(1_500)
  expect(await probe).toMatchObject({ installed: isInstalled })
})

test('a request fails at once where no extension can be reached', async () => {
  // Null has to be passed outright: undefined would bring in the default runtime.
  await expect(sendExtensionRequest({ type: 'ping' }, pingResponseSchema, 1_500, null)).rejects.toThrow(
    BrowserExtensionUnavailableError,
  )
})

const installed: ExtensionProbe = {
  installed: true,
  version: '1.0.0',
  capabilities: ['alerts'],
  pinned: true,
  shortcut: null,
}

test('an extension that only the question has started is there', async () => {
  const question = vi.fn<ExtensionRuntime['sendMessage']>()
  // The first question gets no reply and runs out after 1,500 ms, the next gets its pong at once.
  // The status is installed only if a second ping follows the silent one.
  question.mockImplementationOnce(() => {})
  question.mockImplementation((_id, _request, onReply) => onReply({ type: 'pong', version: '1.0.0' }))
  vi.stubGlobal('chrome', { runtime: { ...fakeExtension().runtime, sendMessage: question } })
  vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 (X11) Chrome/140.0.0.0 Safari/537.36' })
  const status = queryClient.fetchQuery(extensionStatusQuery)
  await vi.advanceTimersByTimeAsync(1_500)
  expect(await status).toMatchObject({ installed: true })
})

test('an extension is gone when it does not answer and its port has closed', async () => {
  const { extension, link } = openLink()
  // No chrome global is stubbed, so a ping through the default runtime fails at once, while the
  // link keeps its port through the fake runtime. Between the two questions only the port changes.
  vi.stubGlobal('navigator', { userAgent: 'one without an answer' })
  queryClient.setQueryData(extensionStatusQuery.queryKey, installed)
  // A staleTime of 0 makes fetchQuery ask again instead of returning the cached probe.
  const askAgain = () => queryClient.fetchQuery({ ...extensionStatusQuery, staleTime: 0 })
  expect(await askAgain()).toEqual(installed)
  extension.leave()
  expect(await askAgain()).toEqual({ installed: false })
  link.close()
})

// False and null differ: false means the extension took the alert without a popup, so it still
// counts as showing it, while null means no reply within 2,000 ms. Only a popup over a hidden page
// leaves the caller without an answer.
test.each([
  { popupShown: true, isSeen: false, answers: [] },
  { popupShown: true, isSeen: true, answers: [{ extensionShowsIt: true }] },
  { popupShown: false, isSeen: false, answers: [{ extensionShowsIt: true }] },
  { popupShown: null, isSeen: false, answers: [{ extensionShowsIt: false }] },
])('an alert with popup $popupShown while the page is seen: $isSeen', async (alert) => {
  const { extension } = openLink()
  vi.stubGlobal('document', { visibilityState: alert.isSeen ? 'visible' : 'hidden' })
  queryClient.setQueryData(extensionStatusQuery.queryKey, installed)
  const answers: unknown[] = []
  offerAlertToExtension({ kind: 'no-audio', at: 5 }, (answer) => answers.push(answer))
  const sent = extension.ports[0]?.at(-1)
  expect(sent).toMatchObject({ type: 'app-alert', alert: { kind: 'no-audio', at: 5 } })
  if (alert.popupShown !== null) {
    // Spreading the sent message carries its alertId back, by which settleAlert finds the waiting
    // promise.
    extension.tell({ ...Object(sent), type: 'alert-applied', popupShown: alert.popupShown })
  }
  await vi.advanceTimersByTimeAsync(2_000)
  expect(answers).toEqual(alert.answers)
})
