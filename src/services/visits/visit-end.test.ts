import { expect, test } from 'vitest'
import { endOfVisit, lengthOfVisit } from './visit-end'

const startDate = '2031-05-04T09:30:00.000Z'
const nextDay = '2031-05-05T16:00:00.000Z'

test.each([
  {
    visit: 'planned',
    status: 'pending',
    endDate: '2031-05-04T10:20:00.000Z',
    end: '2031-05-04T10:20:00.000Z',
  },
  { visit: 'planned without an end', status: 'pending', endDate: null, end: '2031-05-04T10:00:00.000Z' },
  { visit: 'being recorded', status: 'in_progress', duration: 60, endDate: nextDay, end: null },
  {
    visit: 'finished, and recorded again the next day',
    status: 'completed',
    duration: 3_000,
    endDate: nextDay,
    end: '2031-05-04T10:20:00.000Z',
  },
  { visit: 'finished without a recording', status: 'completed', endDate: nextDay, end: null },
] as const)('a visit that is $visit ends at $end', ({ status, endDate, end, duration = 0 }) =>
  expect(endOfVisit({ startDate, endDate, status, duration })).toBe(end),
)

test.each([
  { status: 'pending', duration: 0, seconds: 3_000 },
  { status: 'paused', duration: 60, seconds: 60 },
] as const)('a $status visit lasts $seconds seconds', ({ status, duration, seconds }) =>
  expect(lengthOfVisit({ startDate, endDate: '2031-05-04T10:20:00.000Z', status, duration })).toBe(seconds),
)
