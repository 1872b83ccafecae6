import { expect, test } from 'vitest'
import { getPatientsEmptyReason } from './patients-empty-reason'
import { buildPatientsFilter } from './patients-search'

const now = new Date(2031, 4, 15, 12)

test.each([
  { asked: { name: '' }, filter: undefined },
  { asked: { name: '', sessions: 'none' }, filter: { visitsCountMax: 0 } },
  {
    asked: { name: 'Ana', sessions: 'more-than-ten', lastSession: 'today', scope: 'mine' },
    filter: {
      name: 'Ana',
      visitsCountMin: 11,
      lastVisitAfter: new Date(2031, 4, 15).toISOString(),
      mine: true,
    },
  },
] as const)('$asked asks the backend for $filter', ({ asked, filter }) => {
  expect(buildPatientsFilter(asked, now)).toEqual(filter)
})

test.each([
  { list: { name: 'Ana', sessions: 'none', scope: 'mine' }, reason: 'no-search-matches' },
  { list: { name: '', sessions: 'none', scope: 'mine' }, reason: 'no-filter-matches' },
  { list: { name: '', scope: 'unassigned' }, reason: 'no-unassigned' },
  { list: { name: '', isCaseloadOnly: true }, reason: 'no-assigned-patients' },
  { list: { name: '' }, reason: 'no-patients-yet' },
] as const)('nobody listed for $list: $reason', ({ list, reason }) => {
  expect(getPatientsEmptyReason({ isCaseloadOnly: false, ...list })).toBe(reason)
})
