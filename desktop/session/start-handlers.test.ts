import { expect, test } from 'vitest'
import { openWindows } from '../bridge/windows-in-tests'
import type { CardCalendarEvent } from '../shared/bridge-records'
import { setSessionMode, type SessionMode } from './session-state'
import { startMessages } from './start-handlers'

const event: CardCalendarEvent = {
  externalCalendarId: 'work',
  externalEventId: '1',
  name: 'Follow-up',
  startDate: '2026-12-30T10:00:00Z',
  duration: 30,
  meetUrl: 'https://meet.example/1',
  attendeeCount: 2,
}

/** What the main window does and hears when a card asks for a session. */
function ask(
  mode: SessionMode | 'signed out',
  request: 'visit' | 'event' | 'joined event',
  isMainClosed = false,
) {
  setSessionMode(mode === 'signed out' ? 'idle' : mode)
  const { windows, toast, pages, log } = openWindows()
  if (isMainClosed) windows.main = null
  const askedStart = { ask() {}, askForVisit() {}, settle() {}, miss() {}, followSignIn() {} }
  const messages = startMessages({ pages, askedStart, isSignedIn: () => mode !== 'signed out' })
  if (request === 'visit')
    messages['reminders:start'](toast.webContents, { visitId: 12, analyticsSource: 'app' })
  else
    messages['reminders:start-from-event'](toast.webContents, {
      event,
      joinedMeet: request === 'joined event',
    })
  const heardWhileLoading = windows.main?.heard.length
  windows.main?.finishLoading()
  setSessionMode('idle')
  return {
    log: log.join(', '),
    heard: windows.main?.heard.map(([channel]) => channel),
    waited: isMainClosed && heardWhileLoading === 0,
  }
}

const visit = ['main:request-start-visit']
const fromEvent = ['main:request-start-visit-from-event']

test.each([
  ['idle', 'visit', false, { log: '', heard: visit, waited: false }],
  ['idle', 'visit', true, { log: 'made', heard: visit, waited: true }],
  ['signed out', 'visit', false, { log: 'focus taken, shown', heard: visit, waited: false }],
  ['paused', 'visit', false, { log: 'focus taken, shown', heard: visit, waited: false }],
  ['starting', 'visit', true, { log: 'made', heard: [], waited: true }],
  ['starting', 'event', false, { log: 'shown', heard: [], waited: false }],
  ['idle', 'joined event', false, { log: '', heard: fromEvent, waited: false }],
  ['idle', 'event', true, { log: 'made', heard: fromEvent, waited: true }],
  ['active', 'joined event', false, { log: 'focus taken, shown', heard: fromEvent, waited: false }],
] as const)('while %s, a card for a %s (main window closed: %s)', (mode, request, isMainClosed, outcome) => {
  expect(ask(mode, request, isMainClosed)).toEqual(outcome)
})
