import { beforeEach, expect, test } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { queryClient } from '@/config/queries/query-client'
import { googleCalendarKeys, invalidateCalendarDerivedQueries } from '@/services/google-calendar'
import { patientKeys } from '@/services/patients'
import { userQueries } from '@/services/users'
import { syncVisits } from './desktop-visit-sync'
import { visitKeys, visitQueries } from './queries'
import { invalidateVisitAfterChange } from './refresh'

const cached = {
  'visit 12': visitKeys.detail(12),
  'visit 13': visitKeys.detail(13),
  'suggestion of 12': visitKeys.patientSuggestion(12),
  upcoming: visitKeys.upcomingAppointments,
  startable: visitKeys.startableAppointments(60, 48),
  active: visitKeys.active,
  list: visitKeys.list({ page: 2 }),
  search: visitKeys.search({ search: 'rosa' }),
  summary: visitKeys.summary({ startDate: '2031-05-01', endDate: '2031-05-31', timezone: 'UTC' }),
  trash: visitKeys.trashedList({}),
  'calendar events': googleCalendarKeys.events({ from: '2031-05-04', to: '2031-05-11' }),
  me: userQueries.me.queryKey,
  patient: patientKeys.detail(7),
  patients: patientKeys.list({}),
  'patients page by page': patientKeys.infiniteList({}),
}

beforeEach(() => {
  queryClient.clear()
  for (const key of Object.values(cached)) queryClient.setQueryData(key, {})
})

const stale = () =>
  Object.entries(cached).flatMap(([name, key]) =>
    queryClient.getQueryState(key)?.isInvalidated ? [name] : [],
  )

const LISTS = [
  'upcoming',
  'startable',
  'active',
  'list',
  'search',
  'summary',
  'trash',
  'calendar events',
  'me',
  'patient',
  'patients',
  'patients page by page',
]

test('a changed visit makes itself stale, every list, and the patients who count it, but no other visit', () => {
  invalidateVisitAfterChange(12)
  expect(stale()).toEqual(['visit 12', ...LISTS])
})

test('a changed calendar makes what lists its events stale, and no visit', async () => {
  fakeBackend(() => ({ data: { appointments: [], calendar_unreachable: false } }))
  queryClient.removeQueries({ queryKey: cached.upcoming })
  queryClient.removeQueries({ queryKey: cached.startable })
  await queryClient.fetchQuery(visitQueries.upcomingAppointments)
  await queryClient.fetchQuery(visitQueries.startableAppointments(60, 48))

  invalidateCalendarDerivedQueries()
  expect(stale()).toEqual(['upcoming', 'startable', 'calendar events'])
})

test('another window changes lists, and notes only of the visit that is being recorded', () => {
  const shell = { type: (_notes: { visitId: number; text: string }) => {}, changeVisits: () => {} }
  const notes: string[] = []
  const live = { visitId: 12, setPersonalNotes: (text: string) => notes.push(text) }
  syncVisits(
    {
      onNotesUpdated: (listener) => {
        shell.type = listener
        return () => {}
      },
      onVisitListChanged: (listener) => {
        shell.changeVisits = listener
        return () => {}
      },
    },
    () => live,
  )

  shell.type({ visitId: 12, text: 'Sleeps badly' })
  shell.type({ visitId: 13, text: 'Someone else' })
  shell.changeVisits()
  expect(notes).toEqual(['Sleeps badly'])
  expect(stale()).toEqual(LISTS)
})
