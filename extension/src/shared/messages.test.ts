import { expect, test } from 'vitest'
import { isCallCardRequest, isCallCardState, isPopupRequest, isPopupStateResponse } from './messages'

const state = {
  activeCall: { platform: 'zoom', tabId: 2 },
  callOnTab: null,
  isSoundOpen: false,
  startFailure: null,
  appConnected: true,
  sessionLive: true,
  sessionPaused: false,
  mayRecord: true,
  starting: false,
  awaitingCallClick: false,
  alert: { kind: 'interrupted', at: 1, cause: 'network' },
  recordingStartedAt: null,
  recordedSeconds: 0,
  shortcut: null,
  pinned: null,
  canStartInstantSession: true,
}
const card = { type: 'call-card-state', show: true, pinned: null, shortcut: null }

test.each([
  [isPopupRequest, { type: 'popup-state', tabId: null }, true],
  [isPopupRequest, { type: 'popup-state', tabId: 2.5 }, false],
  [isPopupRequest, { type: 'start-session', tabId: '7' }, false],
  [isPopupRequest, { type: 'end-session', why: 'the call is over' }, true],
  [isPopupRequest, { type: 'act-on-reminder', reminderId: '' }, false],
  [isPopupRequest, { type: 'start-instant-session', visitType: 'house_call' }, false],
  [isPopupRequest, { type: 'popup-opened', view: 'call', openedBy: 'click', platform: null }, true],
  [isPopupRequest, { type: 'call-card-state' }, false],
  [isPopupStateResponse, state, true],
  [isPopupStateResponse, { ...state, pinned: undefined }, false],
  [isPopupStateResponse, { ...state, recordedSeconds: -1 }, false],
  [isPopupStateResponse, { ...state, alert: { kind: 'no-audio', at: 0 } }, false],
  [isCallCardRequest, { type: 'dismiss-call-card' }, true],
  [isCallCardState, card, true],
  [isCallCardState, { ...card, pinned: undefined }, false],
  [isCallCardState, undefined, false],
])('%o takes %j: %s', (accepts, message, isTaken) => {
  expect(accepts(message)).toBe(isTaken)
})
