import { expect, test } from 'vitest'
import {
  attendeeInitials,
  attendeeLabel,
  collectAttendeeEmails,
  dedupeAttendees,
  enrichAttendees,
} from './attendees'
import { calendarEventToVisitDraft } from './event-draft'
import {
  allDayEventsOn,
  calendarEventSeriesKey,
  googleCalendarEventLink,
  longEventsOn,
  timedEventsOn,
  withoutDismissedEvents,
} from './events'
import { calendarEventSchema, type GuestProfile } from './records'

const event = (id: string, startAt: string, endAt: string, change: object = {}) =>
  calendarEventSchema.parse({
    id,
    startAt,
    endAt,
    calendarId: 'primary',
    calendarName: 'Work',
    title: id,
    isAllDay: false,
    meetUrl: null,
    ...change,
  })

const local = (day: number, hour: number) => new Date(2031, 4, day, hour).toISOString()
const ids = (events: { id: string }[]) => events.map(({ id }) => id)

test('a day shows what starts on it, earliest first', () => {
  const events = [
    event('late', local(4, 23), local(5, 1)),
    event('early', local(4, 0), local(4, 1)),
    event('next day', local(5, 0), local(5, 1)),
    event('course', '2031-05-03', '2031-05-05', { isAllDay: true }),
  ]
  expect(ids(timedEventsOn(events, new Date(2031, 4, 4, 12)))).toEqual(['early', 'late'])
})

test('what lasts four hours stands around every day that it touches, and beside no session', () => {
  const events = [
    event('clinic', local(4, 9), local(4, 13)),
    event('away', local(4, 15), local(6, 0)),
    event('visit', local(4, 9), local(4, 12)),
  ]
  const days = [3, 4, 5, 6].map((day) => new Date(2031, 4, day, 12))
  expect(days.map((day) => ids(longEventsOn(events, day)))).toEqual([[], ['clinic', 'away'], ['away'], []])
  expect(days.map((day) => ids(timedEventsOn(events, day)))).toEqual([[], ['visit'], [], []])
})

test.each([
  [2, []],
  [3, ['course', 'closed']],
  [4, ['course']],
  [5, []],
])('on day %i the all-day events are %j', (day, expected) => {
  const events = [
    event('course', '2031-05-03', '2031-05-05', { isAllDay: true }),
    event('closed', '2031-05-03T00:00:00Z', '2031-05-04T00:00:00Z', { isAllDay: true }),
  ]
  expect(ids(allDayEventsOn(events, new Date(2031, 4, day, 18)))).toEqual(expected)
})

test('hiding one repeat of a series hides them all', () => {
  const repeats = ['a', 'b'].map((id) => event(id, local(4, 9), local(4, 10), { seriesId: 's' }))
  const single = event('a', local(4, 9), local(4, 10))
  const dismissed = new Set(repeats.slice(0, 1).map(calendarEventSeriesKey))
  expect(withoutDismissedEvents([...repeats, single], dismissed)).toEqual([single])
})

test('the link to an event names a primary calendar by its account', () => {
  const address = new URL(googleCalendarEventLink({ id: 'e7', calendarId: 'primary' }, 'owner@demo.example'))
  expect(atob(address.searchParams.get('eid') ?? '')).toBe('e7 owner@demo.example')
  expect(address.search).not.toMatch(/(=|%3D)$/)
})

const guest = (email: string, displayName: string | null = null, responseStatus = 'accepted' as const) => ({
  email,
  displayName,
  responseStatus,
})

test.each([
  [guest('ana@x.example', ' Ana  María Solís '), 'Ana  María Solís', 'AS'],
  [guest('ana@x.example', 'ana'), 'ana', 'A'],
  [guest('ana@x.example', '  '), 'ana@x.example', 'A'],
])('%o is shown as "%s" and "%s"', (attendee, label, initials) => {
  expect([attendeeLabel(attendee), attendeeInitials(attendee)]).toEqual([label, initials])
})

test('guests are people: groups opened up, nobody twice, those who declined last', () => {
  const attendees = [
    { ...guest('No@x.example', 'Noah'), responseStatus: 'declined' as const },
    guest('team@x.example'),
    guest(' BO@x.example'),
  ]
  const member = (email: string) => ({ email, displayName: null, photoUrl: null })
  const profiles: GuestProfile[] = [
    {
      ...member('team@x.example'),
      kind: 'group',
      members: [member('bo@x.example'), member('cy@x.example')],
    },
    { email: 'bo@x.example', displayName: 'Bo', photoUrl: 'bo.png', kind: 'person', members: [] },
  ]
  const byAddress = new Map(profiles.map((profile) => [profile.email, profile]))

  expect(collectAttendeeEmails([{ attendees: [...attendees, guest('no@X.example')] }])).toEqual([
    'No@x.example',
    'team@x.example',
    ' BO@x.example',
  ])
  expect(dedupeAttendees(enrichAttendees(attendees, byAddress))).toEqual([
    { email: 'bo@x.example', displayName: null, photoUrl: null, responseStatus: null },
    { email: 'cy@x.example', displayName: null, photoUrl: null, responseStatus: null },
    { email: 'No@x.example', displayName: 'Noah', photoUrl: null, responseStatus: 'declined' },
  ])
})

test.each([
  ['2031-05-03', '2031-05-06', local(4, 15)],
  ['2031-05-07', '2031-05-08', local(7, 15)],
  ['2031-05-01', '2031-05-02', local(1, 15)],
])('a session made from the days %s to %s begins %s', (startAt, endAt, startDate) => {
  const days = event('course', startAt, endAt, { isAllDay: true })
  expect(calendarEventToVisitDraft(days, new Date(local(4, 15)))).toMatchObject({ startDate, duration: 30 })
})

test('a session made from an event keeps its time, and counts who comes', () => {
  const attendees = [guest('a@x.example'), { ...guest('b@x.example'), responseStatus: 'declined' }]
  const intake = event('intake', local(4, 9), local(4, 10), { attendees, title: '' })
  expect(calendarEventToVisitDraft(intake, new Date())).toEqual({
    externalCalendarId: 'primary',
    externalEventId: 'intake',
    name: null,
    startDate: local(4, 9),
    duration: 60,
    meetUrl: null,
    attendeeCount: 1,
  })
})

test.each([
  ['https://meet.example/abc', 'https://meet.example/abc'],
  ['javascript:alert(1)', null],
  ['meet.example/abc', null],
])('the meeting address %s is read as %s', (meetUrl, expected) =>
  expect(event('a', local(4, 9), local(4, 10), { meetUrl }).meetUrl).toBe(expected),
)
