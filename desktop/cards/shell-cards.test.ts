import { expect, test } from 'vitest'
import type { ReminderAppointment, ToastPayload } from '../shared/bridge-records'
import { DEFAULT_NOTIFICATIONS } from '../shared/notification-defaults'
import type { SessionMode } from '../session/session-state'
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

const failedStart: ToastPayload = {
  id: 'start-failed-primary:e7',
  kind: 'start-failed',
  event: { ...appointment, externalCalendarId: 'primary', externalEventId: 'e7', attendeeCount: 2 },
  sound: true,
}

interface Situation {
  isSignedIn?: boolean
  mode?: SessionMode
  isMeetingCardOn?: boolean
  mayRecord?: boolean
}

function openCards({
  isSignedIn = true,
  mode = 'idle',
  isMeetingCardOn = true,
  mayRecord = true,
}: Situation = {}) {
  const delivered: ToastPayload[] = []
  const cards = createShellCards({
    isSignedIn: () => isSignedIn,
    getSessionMode: () => mode,
    getNotifications: () => ({
      ...DEFAULT_NOTIFICATIONS,
      meetingDetected: { enabled: isMeetingCardOn, sound: false },
    }),
    getStartableVisits: () => (mayRecord ? [visit] : null),
    deliver: (card) => void delivered.push(card),
  })
  return { cards, delivered }
}

function openShell(situation?: Situation) {
  const { cards, delivered } = openCards(situation)
  cards.announceMeeting({ app: 'zoom.us' })
  cards.remindOf(appointment)
  cards.pushToast(noAudio)
  cards.pushToast(failedStart)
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
    failedStart,
  ])
})

test.each<[Situation, object[]]>([
  [{ mode: 'active', isMeetingCardOn: false }, [{ kind: 'meeting-detected', isSessionOpen: true }]],
  [{ mode: 'starting' }, []],
  [{ isMeetingCardOn: false }, []],
])('a call that the page asks about with %j has the cards %j', (situation, shown) => {
  const { cards, delivered } = openCards(situation)
  cards.announceMeeting({ app: 'zoom.us', isAskedFor: true })
  expect(delivered).toMatchObject(shown)
})

test.each<[Situation, string[]]>([
  [{ isSignedIn: false }, []],
  [{ mode: 'starting' }, ['session', 'start-failed']],
  [{ mode: 'paused' }, ['session', 'start-failed']],
  [{ isMeetingCardOn: false }, ['pre-session', 'session', 'start-failed']],
  [{ mayRecord: false }, ['pre-session', 'session', 'start-failed']],
])('with %j only %j show', (situation, kinds) => {
  expect(openShell(situation).map(({ kind }) => kind)).toEqual(kinds)
})
