/*
 * Checks which appointments become agenda sessions and how their times are worded. Small builders
 * parse visits and calendar events through the appointment schema, so the tests work on the shape
 * the code expects. The current time is passed in explicitly, which keeps the results independent
 * of when the tests run.
 */
import { expect, test } from 'vitest'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { appointmentSchema } from '@/services/visits'
import { listedVisit } from '@/services/visits/visit-fixtures'
import { splitAgenda } from './agenda-sessions'
import { formatRelativeStart, formatTimeRange, formatTodayCount, getStartAriaLabel } from './agenda-times'

/** Local time on a day in May. */
const at = (clock: string, day = 4) => new Date(`2031-05-0${day}T${clock}:00`)

/**
 * `title` and `endAt` are null, so the expected names and ends have to come from the visit itself.
 * `changes` takes snake_case keys, because it is merged before the conversion to camelCase.
 */
const visit = (id: number, from: Date, to: Date, changes: object = {}) =>
  appointmentSchema.parse({
    source: 'visit',
    id: `visit-${id}`,
    title: null,
    startAt: from.toISOString(),
    endAt: null,
    visit: toCamelCaseKeys(
      listedVisit({
        id,
        status: 'pending',
        duration: 0,
        start_date: from.toISOString(),
        end_date: to.toISOString(),
        ...changes,
      }),
    ),
  })

/**
 * `changes` takes camelCase keys here, unlike the visit builder, as nothing converts them.
 */
const event = (id: string, from: Date, to: Date, changes: object = {}) =>
  appointmentSchema.parse({
    source: 'calendar',
    id,
    calendarId: 'primary',
    calendarName: 'Ada',
    title: 'Huddle',
    startAt: from.toISOString(),
    endAt: to.toISOString(),
    isAllDay: false,
    meetUrl: null,
    ...changes,
  })

test('the agenda lists what can still be started today, and how tomorrow begins', () => {
  // At 9:00, visit 1 drops out because it ended at 8:59, visit 3 because it is in progress, and
  // the all-day event because it has no time. The nine-hour clinic event counts as long, so it
  // moves from second place to the end.
  const appointments = [
    event('all-day', at('00:00'), at('00:00', 5), { isAllDay: true }),
    event('clinic', at('08:00'), at('17:00')),
    visit(1, at('08:00'), at('08:59')),
    visit(2, at('08:10'), at('09:10')),
    visit(3, at('08:30'), at('09:30'), { status: 'in_progress' }),
    event('without-length', at('08:45'), at('08:45'), { title: '' }),
    visit(4, at('23:50'), at('00:20', 5), { patient: null }),
    event('early', at('00:15', 5), at('01:00', 5)),
    visit(5, at('09:00', 5), at('10:00', 5)),
  ]
  // The event without a length is given an end at 9:15, half an hour after its start, so it is
  // still running. Visit 4 starts at 23:50 and therefore belongs to today, although it ends
  // tomorrow.
  const { sessions, tomorrowSession } = splitAgenda(appointments, at('09:00'))
  expect(sessions.map(({ id, name, endAt }) => [id, name, endAt])).toEqual([
    ['visit:2', 'Rosa Lind', at('09:10')],
    ['calendar:primary:without-length', null, at('09:15')],
    ['visit:4', null, at('00:20', 5)],
    ['calendar:primary:clinic', 'Huddle', at('17:00')],
  ])
  // Two entries start tomorrow; the one at 00:15 comes first in the list and is taken.
  expect(tomorrowSession?.id).toBe('calendar:primary:early')
  // By noon on the 6th everything has ended, and nothing starts on the 7th.
  expect(splitAgenda(appointments, at('12:00', 6))).toEqual({ sessions: [], tomorrowSession: null })
})

// 08:01 and 08:00 lie on either side of the switch from minutes to hours. 09:50 is 50 minutes past
// the start and falls under the same below-one rule as 0.
test.each([
  ['08:59', 'in 1m'],
  ['08:01', 'in 59m'],
  ['08:00', 'in 1h'],
  ['06:45', 'in 2h 15m'],
  ['09:00', 'now'],
  ['09:50', 'now'],
])('at %s a session at 9 starts %s', (clock, starts) => {
  expect(formatRelativeStart(at(clock), at('09:00'))).toBe(starts)
})

test('times of day are as short as they can be', () => {
  // 9:00 to 9:45 shares its half of the day, 11:30 to 12:15 crosses noon and names both. The last
  // label takes its sessions from `splitAgenda`, so it also covers the two modules working
  // together.
  expect([
    formatTimeRange(at('09:00'), at('09:45')),
    formatTimeRange(at('11:30'), at('12:15')),
    formatTodayCount(0),
    formatTodayCount(3),
    getStartAriaLabel(null, at('09:00')),
    getStartAriaLabel([], at('09:00')),
    getStartAriaLabel(splitAgenda([visit(1, at('09:25'), at('10:00'))], at('09:00')).sessions, at('09:00')),
  ]).toEqual([
    '9:00 – 9:45 AM',
    '11:30 AM – 12:15 PM',
    'Clear day',
    '3 today',
    'Halvend',
    'Halvend — no sessions',
    'Halvend — next session in 25m',
  ])
})
