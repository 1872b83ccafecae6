import { expect, test } from 'vitest'
import type { PopupAlert, PopupStateResponse } from '../shared/messages'
import { NOTHING } from './popup-fixture'
import { derivePopupView, type PopupView } from './popup-state'

const meet = { platform: 'google-meet', tabId: 7 } as const
const here = { activeCall: meet, callOnTab: 'google-meet' } as const
const elsewhere = { activeCall: meet }
const live = { sessionLive: true, recordingStartedAt: 1_000, recordedSeconds: 0 }
const paused = { sessionLive: true, sessionPaused: true, recordedSeconds: 754 }
const waiting = { awaitingCallClick: true }
const startFailure = { reason: 'mic-not-allowed', tabId: 7 } as const
const reminder: PopupAlert = { kind: 'upcoming-session', at: 5_000, name: 'Follow-up' }

const call: PopupView = {
  kind: 'call',
  platform: 'google-meet',
  canCapture: true,
  appConnected: true,
  shortcut: null,
  needsPin: false,
}

test.each<[string, Partial<PopupStateResponse>, PopupView]>([
  ['a call on this tab', here, call],
  [
    'the same, without the application',
    { ...here, appConnected: false, shortcut: '⌥⇧C', pinned: false },
    { ...call, appConnected: false, shortcut: '⌥⇧C', needsPin: true },
  ],
  ['a call elsewhere', elsewhere, { kind: 'call-elsewhere', platform: 'google-meet' }],
  [
    'a call of somebody who may not record, after a start that failed',
    { ...here, startFailure, mayRecord: false },
    { kind: 'may-not-record' },
  ],
  ['nothing at all', {}, { kind: 'no-call', canStartInstantSession: true, needsPin: false }],
  [
    'nothing, and an older application; whether pinned is unknown',
    { canStartInstantSession: false, pinned: null },
    { kind: 'no-call', canStartInstantSession: false, needsPin: false },
  ],
  [
    'the next session',
    { alert: reminder, appConnected: false },
    { kind: 'reminder', alert: reminder, appConnected: false },
  ],
  ['a call before the next session', { ...here, alert: reminder }, call],
  [
    'a recorded call',
    { ...here, ...live },
    {
      kind: 'recording',
      platform: 'google-meet',
      paused: false,
      recordingStartedAt: 1_000,
      recordedSeconds: 0,
    },
  ],
  [
    'a paused session without a call, over an old failure',
    { ...paused, startFailure },
    { kind: 'recording', platform: null, paused: true, recordingStartedAt: null, recordedSeconds: 754 },
  ],
  [
    'a failed start, also on another tab',
    { ...elsewhere, startFailure },
    { kind: 'start-failed', platform: 'google-meet', failure: startFailure },
  ],
  [
    'a start before all else',
    { ...here, ...paused, ...waiting, starting: true },
    { kind: 'starting', platform: 'google-meet' },
  ],
])('%s', (_, state, view) => {
  expect(derivePopupView({ ...NOTHING, ...state }, 'click')).toEqual(view)
})

test('a popup that opens by itself offers the start only where the browser has the call’s sound', () => {
  const views = [false, true].map((isSoundOpen) =>
    derivePopupView({ ...NOTHING, ...here, isSoundOpen }, 'automatically'),
  )
  expect(views).toEqual([{ ...call, canCapture: false }, call])
})

// While a page of the application waits for the click in the call.
test.each([
  { session: {}, place: here, click: 'call', automatically: 'awaiting-call-click' },
  { session: {}, place: elsewhere, click: 'call-elsewhere', automatically: 'call-elsewhere' },
  { session: {}, place: {}, click: 'awaiting-call-click', automatically: 'awaiting-call-click' },
  { session: paused, place: here, click: 'awaiting-call-click', automatically: 'awaiting-call-click' },
  { session: paused, place: elsewhere, click: 'recording', automatically: 'recording' },
  { session: paused, place: {}, click: 'awaiting-call-click', automatically: 'awaiting-call-click' },
  { session: live, place: here, click: 'recording', automatically: 'recording' },
  { session: live, place: {}, click: 'recording', automatically: 'recording' },
] as const)('awaited click: $session, $place', ({ session, place, ...expected }) => {
  const state = { ...NOTHING, ...waiting, ...session, ...place }
  expect({
    click: derivePopupView(state, 'click').kind,
    automatically: derivePopupView(state, 'automatically').kind,
  }).toEqual(expected)
})
