import { expect, test } from 'vitest'
import { getDateRangeStart } from './date-ranges'

test.each([
  ['today', '2026-03-11T00:00'],
  ['last-7-days', '2026-03-05T00:00'],
  ['last-30-days', '2026-02-10T00:00'],
  ['last-12-months', '2025-03-11T00:00'],
  ['this-year', '2026-01-01T00:00'],
] as const)('%s begins at %s on a Wednesday afternoon', (range, start) => {
  expect(getDateRangeStart(range, new Date('2026-03-11T15:30'))).toEqual(new Date(start))
})
