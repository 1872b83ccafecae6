import { expect, test } from 'vitest'
import { z } from 'zod'
import { fakeBackend } from '@/config/testing/fake-backend'
import {
  fetchTrashedVisits,
  fetchUpcomingAppointments,
  fetchVisits,
  searchVisits,
  visitMutations,
} from './api'
import { listedVisit, storedVisit } from './visit-fixtures'

const onePage = { data: [listedVisit()], meta: { current_page: 1, last_page: 1, per_page: 20, total: 1 } }

test('lists ask with snake_case filters, and leave out what is not set', async () => {
  const requests = fakeBackend(() => onePage)
  await fetchVisits({ filter: { patientId: 7, visitType: undefined }, perPage: 2, sort: '-start_date' })
  await searchVisits({ search: '', statuses: ['in_progress', 'paused'], hasPatient: false, page: 1 })
  await searchVisits({ search: 'rosa', statuses: [], startDate: '2031-05-01' })
  await fetchTrashedVisits({ page: 2 })

  expect(requests.map(({ on, query }) => [on, query])).toEqual([
    ['GET visits', { filter: { patient_id: 7 }, perPage: 2, sort: '-start_date' }],
    [
      'GET visits',
      { filter: { status: 'in_progress,paused', has_patient: false }, page: 1, sort: '-start_date' },
    ],
    ['GET visits', { filter: { search: 'rosa', start_date: '2031-05-01' }, sort: '-start_date' }],
    ['GET visits/trash', { page: 2, filter: {} }],
  ])
})

test('a whole range of days comes without pages, anything else must have them', async () => {
  fakeBackend(() => ({ data: [listedVisit()] }))
  const week = { startDate: '2031-05-04', endDate: '2031-05-10' }
  expect(await fetchVisits({ filter: week })).toEqual({ data: [expect.objectContaining({ id: 12 })] })
  await expect(fetchVisits({ filter: { patientId: 7 } })).rejects.toThrow('meta')
})

// Each page repeats the last visit of the page before, as when one more was planned meanwhile.
test.each([
  { last_page: 3, total: 4, listed: 4, unreadableCount: 0 },
  { last_page: 3, total: 6, listed: 4, unreadableCount: 2 },
  { last_page: 4_000, total: 8_000, listed: 21, unreadableCount: 7_979 },
])(
  'a range of days that comes in $last_page pages is put together, and says what is missing',
  async (sent) => {
    fakeBackend(({ query }) => {
      const { page = 1 } = z.object({ page: z.number().optional() }).parse(query)
      const data = [listedVisit({ id: page }), listedVisit({ id: page + 1 })]
      return { data, meta: { per_page: 2, last_page: sent.last_page, total: sent.total } }
    })
    const week = await fetchVisits({ filter: { startDate: '2031-05-04', endDate: '2031-05-10' } })
    expect([week.data.length, week.unreadableCount]).toEqual([sent.listed, sent.unreadableCount])
  },
)

test('a dictation is created without participants', async () => {
  const requests = fakeBackend(() => ({ data: storedVisit() }))
  const visit = {
    name: null,
    patientId: null,
    startDate: '2031-05-04T09:30:00Z',
    participantMode: 'group',
  } as const
  await visitMutations.create({ ...visit, visitType: 'dictation' })
  await visitMutations.create({ ...visit, visitType: 'telehealth' })
  expect(requests.map(({ body }) => body)).toEqual([
    { name: null, patient_id: null, start_date: '2031-05-04T09:30:00Z', visit_type: 'dictation' },
    {
      name: null,
      patient_id: null,
      start_date: '2031-05-04T09:30:00Z',
      visit_type: 'telehealth',
      participant_mode: 'group',
    },
  ])
})

test('appointments are visits and calendar events in one list', async () => {
  const appointments = [
    {
      source: 'visit',
      id: 'visit-12',
      title: null,
      start_at: '2031-05-04T09:30:00.000Z',
      end_at: null,
      visit: listedVisit(),
    },
    {
      source: 'calendar',
      id: 'event-1',
      calendar_id: 'primary',
      calendar_name: 'Ada',
      title: 'Check-up',
      start_at: '2031-05-04T11:00:00.000Z',
      end_at: '2031-05-04T11:30:00.000Z',
      is_all_day: false,
      meet_url: null,
    },
  ]
  const requests = fakeBackend(() => ({ data: { appointments, calendar_unreachable: false } }))
  const upcoming = await fetchUpcomingAppointments({ graceMinutes: 60, windowHours: 48 })
  expect(requests[0]?.query).toEqual({ grace_minutes: 60, window_hours: 48 })
  expect(upcoming.appointments).toMatchObject([
    { source: 'visit', visit: { id: 12 } },
    { source: 'calendar', seriesId: null, attendees: [] },
  ])
})

test.each([
  ['failed', ['GET visits/12', 'POST visits/12/audio/complete']],
  ['uploading', ['GET visits/12']],
])('trying again leaves alone what another device uploads: %s', async (transcription_status, sent) => {
  const visit = storedVisit({ transcription_pipeline: 'uploaded', transcription_status })
  const requests = fakeBackend(() => ({ data: visit }))
  await visitMutations.transcribeAgain(12, (ask) => ask())
  expect(requests.map(({ on }) => on)).toEqual(sent)
})
