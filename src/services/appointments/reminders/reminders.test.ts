import { expect, test, vi } from 'vitest'
import { standIn } from '@/config/testing/stand-in'
import { appointmentSchema, type Appointment, type Visit, type VisitStatus } from '@/services/visits/records'
import { toDesktopReminders, toStartableVisits } from '../desktop/desktop-reminder'
import { calendarPushReference, readPreSessionParam } from './push-reference'
import { dueReminders, toReminderEntry } from './reminder-entry'
import { rememberMeetingUrl, takeMeetingUrl } from './remembered-meetings'

const now = Date.parse('2031-05-07T09:00:00Z')
const event = (minutesAhead: number, isAllDay = false, minutes = 30) =>
  appointmentSchema.parse({
    source: 'calendar',
    id: `in ${minutesAhead}`,
    startAt: new Date(now + minutesAhead * 60_000).toISOString(),
    endAt: new Date(now + (minutesAhead + minutes) * 60_000).toISOString(),
    isAllDay,
    calendarId: 'primary',
    calendarName: 'Work',
    title: 'Intake',
    meetUrl: null,
  })

test('what begins within the lead time is due; what has begun, lasts all day or is working hours is not', async () => {
  const entries = await Promise.all(
    [event(-1), event(0), event(4), event(6), event(3, true), event(3, false, 480)].map(toReminderEntry),
  )
  const due = dueReminders(
    entries.filter((entry) => entry !== null),
    now,
    5,
  )
  expect(due.map(({ reminder }) => reminder.startDate)).toEqual([new Date(now + 240_000).toISOString()])
})

test('each time of an appointment is reminded of once', async () => {
  const known = event(4)
  const renamed = { ...known, title: 'Intake, first part' }
  const moved = { ...known, startAt: event(64).startAt }
  const keys = await Promise.all([known, renamed, moved].map(async (it) => (await toReminderEntry(it))?.key))
  expect(keys.map((key) => key === keys[0])).toEqual([true, true, false])
})

test('the shell reminds of scheduled visits and timed events, and offers every visit to a call', () => {
  const startDate = new Date(now).toISOString()
  const visit = (id: number, status: VisitStatus) =>
    standIn<Appointment>({
      source: 'visit',
      id: `v${id}`,
      title: 'Ada',
      visit: standIn<Visit>({ id, status, startDate, patient: null, duration: 0 }),
    })
  const appointments = [visit(7, 'pending'), visit(8, 'paused'), event(3), event(4, true)]
  const upcoming = { appointments, calendarUnreachable: false }
  expect(toDesktopReminders(upcoming)).toEqual([
    {
      id: 'v7',
      source: 'visit',
      visitId: 7,
      name: 'Ada',
      startDate,
      duration: 0,
      meetUrl: null,
    },
    {
      id: 'primary:in 3',
      source: 'calendar',
      externalCalendarId: 'primary',
      externalEventId: 'in 3',
      name: 'Intake',
      startDate: '2031-05-07T09:03:00.000Z',
      duration: 30,
      meetUrl: null,
      attendeeCount: 0,
    },
  ])
  const untitled = standIn<Appointment>({
    source: 'visit',
    title: null,
    visit: standIn<Visit>({
      status: 'pending',
      patient: { id: 1, firstName: 'Rosa', lastName: 'Lind' },
    }),
  })
  expect(toDesktopReminders({ ...upcoming, appointments: [untitled] })).toMatchObject([{ name: null }])
  expect(toStartableVisits(upcoming).map(({ id }) => id)).toEqual([7, 8])
})

test('the backend knows a calendar event by the same reference', async () => {
  // printf 'primary\0e7' | sha256sum
  const reference = 'calendar-ef8e3cda5dd96e2e0c0a81309541b877c3cd469b4739bd839dded4e93259223e'
  expect(await calendarPushReference('primary', 'e7')).toBe(reference)
  expect(readPreSessionParam(`?pre_session=${reference}&tab=notes`)).toBe(reference)
  expect(readPreSessionParam('?pre_session=visit-12/../13')).toBeNull()
})

test('the address of a meeting is given once, until five minutes after the start', () => {
  vi.useFakeTimers({ now })
  const taken = rememberMeetingUrl('https://meet.example/a', now)
  const late = rememberMeetingUrl('https://meet.example/b', now)
  vi.advanceTimersByTime(299_999)
  expect([takeMeetingUrl(taken), takeMeetingUrl(taken)]).toEqual(['https://meet.example/a', null])
  vi.advanceTimersByTime(1)
  expect(takeMeetingUrl(late)).toBeNull()
  vi.useRealTimers()
})
