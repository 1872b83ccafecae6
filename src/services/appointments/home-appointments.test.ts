import { expect, test } from 'vitest'
import { calendarEventSchema } from '@/services/google-calendar/records'
import {
  TRANSCRIPTION_PIPELINE,
  VISIT_STATUS,
  visitSchema,
  type VisitStatus,
} from '@/services/visits/records'
import { getAppointmentEnd } from './home-appointment'
import { mergeAppointments, splitNextAndUpcoming } from './home-appointments'
import { getNextSessionLabel } from './next-session-label'

// A Wednesday; the week ends on Saturday night.
const now = new Date(2031, 4, 7, 10, 0)
const at = (minutes: number) => new Date(now.getTime() + minutes * 60_000).toISOString()
const NOTHING_LIVE = { visitId: null, visitStatus: VISIT_STATUS.Pending, elsewhere: null }

const visit = (
  id: number,
  startDate: string,
  endDate: string | null = null,
  status: VisitStatus = 'pending',
) =>
  visitSchema.parse({
    id,
    status,
    startDate,
    endDate,
    userId: 1,
    name: null,
    patientId: null,
    patient: null,
    visitType: null,
    participantMode: 'individual',
    noteTemplateId: null,
    duration: 0,
    createdAt: startDate,
    updatedAt: startDate,
  })
const event = (id: string, startAt: string, endAt: string, isAllDay = false) =>
  calendarEventSchema.parse({
    id,
    startAt,
    endAt,
    isAllDay,
    calendarId: 'primary',
    calendarName: 'Work',
    title: id,
    meetUrl: null,
  })

test.each([
  ['began 90 minutes ago and still goes on', -90, 10, 'ongoing', null],
  ['began 45 minutes ago', -45, 10, 'late', 'Starting now'],
  ['is over', -45, 0, undefined, undefined],
  ['begins in 59.4 minutes', 59.4, 90, 'imminent', 'Starts in 59 minutes'],
  ['begins in 59.6 minutes', 59.6, 90, 'imminent', 'Starts in 1 hour'],
  ['begins in 2:40 hours', 160, 200, 'future', 'Starts in 3 hours'],
  ['begins tomorrow', 1440, 1500, 'future', 'Tomorrow'],
  ['begins on Friday', 2880, 2900, 'future', 'Friday'],
])('what %s', (_, start, end, state, label) => {
  const [appointment] = mergeAppointments([], [event('e', at(start), at(end))], now, NOTHING_LIVE)
  expect(appointment?.state).toBe(state)
  expect(appointment && getNextSessionLabel(appointment, now)).toBe(label)
})

test('a visit that is stored as being recorded may be paused, or recorded here or elsewhere', () => {
  const recorded = [visit(1, at(-500), at(-400), 'in_progress'), visit(2, at(-20), null, 'completed')]
  const stateWith = (live: Parameters<typeof mergeAppointments>[3]) =>
    mergeAppointments(recorded, [], now, live).map(({ state }) => state)
  expect(stateWith(NOTHING_LIVE)).toEqual(['paused'])
  expect(stateWith({ ...NOTHING_LIVE, elsewhere: undefined })).toEqual(['in_progress'])
  expect(stateWith({ ...NOTHING_LIVE, visitId: 1, visitStatus: 'in_progress' })).toEqual(['in_progress'])
  expect(stateWith({ ...NOTHING_LIVE, elsewhere: { visitId: 1, by: 'window' } })).toEqual([
    'recorded_by_window',
  ])
  expect(stateWith({ ...NOTHING_LIVE, elsewhere: { visitId: 1, by: 'device' } })).toEqual([
    'recorded_by_device',
  ])
})

test('a recording that is being uploaded is no appointment', () => {
  const upload = { ...visit(1, at(-5)), transcriptionPipeline: TRANSCRIPTION_PIPELINE.Uploaded }
  expect(mergeAppointments([upload], [], now, NOTHING_LIVE)).toEqual([])
})

test('a visit without an end lasts half an hour', () => {
  const [appointment] = mergeAppointments([visit(1, at(-29))], [], now, NOTHING_LIVE)
  expect(appointment && getAppointmentEnd(appointment)).toBe(at(1))
  expect(mergeAppointments([visit(1, at(-30))], [], now, NOTHING_LIVE)).toEqual([])
})

const SPLIT = { activeVisit: null, now, live: NOTHING_LIVE, weekStartsOn: 0 } as const
const listed = (startsAndIds: [number, string][]) =>
  startsAndIds.map(([start, id]) => ({
    source: 'calendar' as const,
    ...event(id, at(start), at(start + 30)),
  }))
const idOf = (appointment: ReturnType<typeof mergeAppointments>[number] | null) =>
  appointment?.kind === 'event' ? appointment.event.id : (appointment?.visit.id ?? null)

test.each([
  [
    'today',
    [
      [20, 'a'],
      [60, 'b'],
      [1440, 'c'],
      [1500, 'd'],
      [1600, 'e'],
    ],
    'a',
    ['b', 'c', 'd'],
  ],
  [
    'tomorrow',
    [
      [1440, 'a'],
      [1500, 'b'],
    ],
    null,
    ['a', 'b'],
  ],
  [
    'next week',
    [
      [20, 'a'],
      [4 * 1440, 'b'],
    ],
    'a',
    [],
  ],
] as [string, [number, string][], string | null, string[]][])(
  'what comes first is next only today, and the list ends with the week: %s',
  (_, starts, next, upcoming) => {
    const day = splitNextAndUpcoming({ ...SPLIT, appointments: listed(starts) })
    expect([idOf(day.next), day.upcoming.map(idOf)]).toEqual([next, upcoming])
  },
)

const lasting = (id: string, start: number, end: number) => ({
  source: 'calendar' as const,
  ...event(id, at(start), at(end)),
})

test.each([
  {
    day: 'working hours',
    appointments: [
      lasting('clinic', -30, 450),
      lasting('a', 20, 50),
      lasting('b', 60, 90),
      lasting('c', 100, 130),
    ],
    next: 'a',
    upcoming: ['clinic', 'b', 'c'],
  },
  {
    day: 'more patients than places',
    appointments: [
      lasting('clinic', -30, 450),
      ...listed([
        [20, 'a'],
        [60, 'b'],
        [100, 'c'],
        [140, 'd'],
      ]),
    ],
    next: 'a',
    upcoming: ['b', 'c', 'd'],
  },
  {
    day: 'a talk of which nobody has seen the end',
    appointments: [lasting('talk', -90, 30), lasting('a', 120, 150)],
    next: 'a',
    upcoming: ['talk'],
  },
  {
    day: 'nothing else today',
    appointments: [lasting('clinic', -90, 200), lasting('tomorrow', 1440, 1470)],
    next: 'clinic',
    upcoming: ['tomorrow'],
  },
])('what goes on around patients hides none of them: $day', ({ appointments, next, upcoming }) => {
  const day = splitNextAndUpcoming({ ...SPLIT, appointments })
  expect([idOf(day.next), day.upcoming.map(idOf)]).toEqual([next, upcoming])
})

test('the last evening of the week shows what comes tomorrow', () => {
  const saturdayEvening = new Date(2031, 4, 10, 20)
  const appointments = listed([
    [4 * 1440, 'on Sunday'],
    [5 * 1440, 'on Monday'],
  ])
  const day = splitNextAndUpcoming({ ...SPLIT, now: saturdayEvening, appointments })
  expect(day.upcoming.map(idOf)).toEqual(['on Sunday'])
})

test('the visit being recorded leads the day, however long ago it began, and a visit comes before an event', () => {
  const [twin] = listed([[20, 'twin']])
  const appointments = [
    twin,
    { source: 'visit' as const, id: '7', title: null, startAt: at(20), endAt: null, visit: visit(7, at(20)) },
    { source: 'calendar' as const, ...event('holiday', at(-60), at(600), true) },
  ].filter((it) => it !== undefined)
  const activeVisit = visit(1, at(-700), null, 'in_progress')
  const day = splitNextAndUpcoming({ ...SPLIT, appointments, activeVisit })
  expect([idOf(day.next), day.upcoming.map(idOf)]).toEqual([1, [7, 'twin']])
})
