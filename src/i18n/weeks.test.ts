import { afterAll, expect, test, vi } from 'vitest'
import { formatLongDate, formatWeekRange, weekDays, weekQueryRange, weekRange } from './weeks'

vi.stubEnv('TZ', 'America/New_York')
afterAll(() => void vi.unstubAllEnvs())

test.each([
  [new Date(2024, 2, 6), 0, 'Mar 3 – 9, 2024'],
  [new Date(2024, 2, 3), 1, 'Feb 26 – Mar 3, 2024'],
  [new Date(2025, 0, 1), 1, 'Dec 30, 2024 – Jan 5, 2025'],
] as const)('the week of %o that begins on day %i reads %s', (date, weekStartsOn, shown) => {
  expect(formatWeekRange(date, weekStartsOn)).toBe(shown)
})

test('a week in which the clocks change still has seven days and ends at midnight', () => {
  const date = new Date(2024, 2, 12, 15)
  expect(weekDays(date, 0).map(formatLongDate)).toEqual([
    'Sun, Mar 10, 2024',
    'Mon, Mar 11, 2024',
    'Tue, Mar 12, 2024',
    'Wed, Mar 13, 2024',
    'Thu, Mar 14, 2024',
    'Fri, Mar 15, 2024',
    'Sat, Mar 16, 2024',
  ])
  expect(weekRange(date, 0)).toEqual({
    startDate: '2024-03-10T05:00:00.000Z',
    endDate: '2024-03-17T03:59:59.999Z',
  })
  expect(weekQueryRange(date, 0)).toEqual({
    from: '2024-03-10T05:00:00.000Z',
    to: '2024-03-17T04:00:00.000Z',
  })
})
