import { beforeEach, expect, test } from 'vitest'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { queryClient } from '@/config/queries/query-client'
import { removeFromLists, showInLists } from './cached-lists'
import { visitKeys, visitQueries } from './queries'
import { visitSchema } from './visit'
import { listedVisit } from './visit-fixtures'

const visit = (id: number, start_date: string) =>
  visitSchema.parse(toCamelCaseKeys(listedVisit({ id, start_date })))

const week = (first: number) => ({
  filter: { startDate: `2031-05-0${first}T00:00:00.000Z`, endDate: `2031-05-0${first + 3}T23:59:59.999Z` },
})
const LISTS = { first: week(1), second: week(5), 'of one patient': { filter: { patientId: 7 } } }

beforeEach(() => {
  queryClient.clear()
  const data = [visit(12, '2031-05-02T09:30:00.000Z')]
  for (const request of Object.values(LISTS)) queryClient.setQueryData(visitKeys.list(request), { data: [] })
  queryClient.setQueryData(visitKeys.list(LISTS.first), { data })
})

const idsInLists = () =>
  Object.values(LISTS).map((request) =>
    queryClient.getQueryData(visitQueries.list(request).queryKey)?.data.map(({ id }) => id),
  )

test('a visit that moves, comes or goes does so in the weeks at once', () => {
  showInLists(visit(12, '2031-05-06T09:30:00.000Z'))
  expect(idsInLists()).toEqual([[], [12], []])
  showInLists(visit(13, '2031-05-01T00:00:00.000Z'))
  expect(idsInLists()).toEqual([[13], [12], []])
  removeFromLists(12)
  expect(idsInLists()).toEqual([[13], [], []])
})
