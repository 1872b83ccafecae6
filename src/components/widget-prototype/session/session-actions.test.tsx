/*
 * Checks which requests the session actions send to a fake shell, and in what order. The throttle
 * keeps its last start in module state, so the steps share one clock and depend on their order.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { CARD_EVENT } from '@/config/testing/card-event'
import { fakeShell } from '@/config/testing/fake-shell'
import type { AgendaSession } from '../agenda/agenda-sessions'
import {
  startInstantSessionFromWidget,
  startSessionFromWidget,
  switchSessionFromWidget,
} from './session-actions'

afterEach(() => {
  delete window.desktopBridge
  vi.useRealTimers()
})

const event = { ...CARD_EVENT, meetUrl: 'https://meet.example/abc' }
const session: AgendaSession = {
  id: 'calendar:primary:e7',
  name: 'Intake',
  startAt: new Date(event.startDate),
  endAt: new Date(event.startDate),
  startAction: { event },
}

test('one start at a time, and none that only led to signing in counts', async () => {
  // The throttle reads performance.now(), so that clock alone is faked.
  vi.useFakeTimers({ toFake: ['performance'] })
  const { told } = fakeShell({
    canStartSession: () => Promise.resolve(true),
    openExternalUrl: async () => {},
  })
  // A redirect to the login leaves the throttle untouched, so the start right after it passes.
  expect(startInstantSessionFromWidget('signedOut')).toBe(false)
  expect(startInstantSessionFromWidget('ready')).toBe(true)
  // At 2999 ms the second start is still refused. One more millisecond makes 3000, which is no
  // longer below the limit.
  vi.advanceTimersByTime(2_999)
  startSessionFromWidget(session, 'ready')
  vi.advanceTimersByTime(1)
  startSessionFromWidget(session, 'ready')
  await vi.waitFor(() => expect(told.at(-1)?.[0]).toBe('reminderStartFromEvent'))
  expect(told).toEqual([
    ['notchRequestLogin'],
    ['toastStartTelehealth', 'widget'],
    ['canStartSession'],
    ['openExternalUrl', event.meetUrl],
    ['reminderStartFromEvent', { event, joinedMeet: true, analyticsSource: 'widget' }],
  ])

  // The main window asks first whether to leave the running session, and opens the meeting then.
  vi.advanceTimersByTime(3_000)
  // Switching sends its request at once, without asking canStartSession or opening the meeting
  // link, hence joinedMeet is false.
  switchSessionFromWidget(session, 'ready')
  expect(told.at(-1)).toEqual([
    'reminderStartFromEvent',
    { event, joinedMeet: false, analyticsSource: 'widget' },
  ])
})
