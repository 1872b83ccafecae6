import { beforeEach, expect, test } from 'vitest'
import { CARD_EVENT as event } from '@/config/testing/card-event'
import { t } from '@/i18n'
import { performLogout } from '@/services/auth'
import {
  dismissInAppNotification,
  EXTENSION_CALL_PHASE,
  extensionCallNotificationKey,
  notificationKey,
  pushInAppNotification,
  useInAppNotificationStore,
  type InAppNotification,
} from './in-app-notifications'
import { buildReminderPopupText, toReminderStartRequest } from './reminders'

const reminderOfVisit = (name: string): InAppNotification => ({
  kind: 'pre-session',
  source: 'visit',
  visitId: 42,
  name,
  startDate: event.startDate,
  duration: 30,
  meetUrl: null,
})
const reminderOfEvent: InAppNotification = { kind: 'pre-session', source: 'calendar', ...event }
const call = (phase: 'started' | 'ended'): InAppNotification => ({
  kind: 'browser-extension-call',
  phase,
  platform: 'zoom',
})

const shown = () => useInAppNotificationStore.getState().notifications

beforeEach(() => useInAppNotificationStore.setState({ notifications: [] }))

test('a card about the same thing takes the place of the old one and comes last', () => {
  for (const card of [reminderOfVisit('Old'), reminderOfEvent, reminderOfVisit('New')])
    pushInAppNotification(card)
  expect(shown()).toEqual([reminderOfEvent, reminderOfVisit('New')])
})

test('dismissing one phase of a call leaves the other', () => {
  pushInAppNotification(call('started'))
  pushInAppNotification(call('ended'))
  dismissInAppNotification(extensionCallNotificationKey(EXTENSION_CALL_PHASE.STARTED))
  dismissInAppNotification('nothing with this key')
  expect(shown()).toEqual([call('ended')])
})

test('the next user of the page sees no card of the one before', async () => {
  pushInAppNotification(reminderOfVisit('Rosa Lind'))
  await performLogout({ isExpectedBack: false })
  expect(shown()).toEqual([])
})

test('the keys tell what a card is about', () => {
  const alert: InAppNotification = {
    kind: 'session',
    notificationType: 'sessionNoAudio',
    title: '',
    body: '',
  }
  const cards: InAppNotification[] = [
    alert,
    reminderOfVisit(''),
    reminderOfEvent,
    { kind: 'start-failed', event },
  ]
  expect(cards.map(notificationKey)).toEqual([
    'sessionNoAudio',
    'pre-session-42',
    'pre-session-primary:e7',
    'start-failed-primary:e7',
  ])
})

test.each([
  { secondsAhead: 90, title: 'Starts in 2 minutes' },
  { secondsAhead: 60, title: 'Starts in 1 minute' },
  { secondsAhead: 20, title: 'Starting now' },
  { secondsAhead: -600, title: 'Starting now' },
])('a reminder $secondsAhead s before the start says "$title"', ({ secondsAhead, title }) => {
  const now = new Date(Date.parse(event.startDate) - secondsAhead * 1000)
  expect(buildReminderPopupText(t, { ...event, name: null }, now)).toMatchObject({
    title,
    subtitle: expect.stringMatching(/^Untitled session · \d/),
  })
})

test('a start request carries what its kind needs and no more', () => {
  const card = { id: 'card', sound: true }
  expect(toReminderStartRequest({ ...card, source: 'calendar', ...event })).toEqual({ event })
  expect(toReminderStartRequest({ ...card, ...event, source: 'visit', visitId: 42 })).toEqual({ visitId: 42 })
})
