import { expect, test } from 'vitest'
import type { ReminderAppointment, ToastPayload } from '../shared/bridge-records'
import { DEFAULT_NOTIFICATIONS } from '../shared/notification-defaults'
import { createShellCards } from './shell-cards'

const visit = { id: 7, startDate: '2026-12-30T10:00:00Z', name: null }
const appointment: ReminderAppointment = {
  id: '7',
  source: 'visit',
  visitId: 7,
  startDate: visit.startDate,
  name: 'Follow-up',
  duration: 30,
  meetUrl: null,
}
const noAudio: ToastPayload = {
  id: 'sessionNoAudio',
  kind: 'session',
  notificationType: 'sessionNoAudio',
  title: 'No audio',
  body: '',
  sound: true,
}

function openShell({ isSignedIn = true, isSessionIdle = true, isMeetingCardOn = true } = {}) {
  const delivered: ToastPayload[] = []
  const cards = createShellCards({
    isSignedIn: () => isSignedIn,
    isSessionIdle: () => isSessionIdle,
    getNotifications: () => ({
      ...DEFAULT_NOTIFICATIONS,
      meetingDetected: { enabled: isMeetingCardOn, sound: false },
    }),
    getStartableVisits: () => [visit],
    deliver: (card) => void delivered.push(card),
  })
  cards.announceMeeting({ app: 'zoom.us' })
  cards.remindOf(appointment)
  cards.pushToast(noAudio)
  return delivered
}

test('a call and a session that is near have their cards', () => {
  expect(openShell()).toEqual([
    {
      id: 'meeting-detected',
      kind: 'meeting-detected',
      app: 'zoom.us',
      meetingApp: { meetingApp: 'zoom' },
      scheduledVisits: [visit],
      sound: false,
    },
    { ...appointment, id: 'pre-session-visit-7', kind: 'pre-session', sound: true },
    noAudio,
  ])
})

test.each([
  [{ isSignedIn: false }, []],
  [{ isSessionIdle: false }, ['session']],
  [{ isMeetingCardOn: false }, ['pre-session', 'session']],
])('with %j only %j show', (situation, kinds) => {
  expect(openShell(situation).map(({ kind }) => kind)).toEqual(kinds)
})
