import { expect, test } from 'vitest'
import { readTimeOfDay, toTimeOfDay, type ClockTime } from './time-of-day'

test.each<{ value: string; shown: ClockTime; choice: Partial<ClockTime>; result: string }>([
  { value: '00:05', shown: { hour: 12, minute: 5, period: 'am' }, choice: { period: 'pm' }, result: '12:05' },
  {
    value: '12:30',
    shown: { hour: 12, minute: 30, period: 'pm' },
    choice: { period: 'am' },
    result: '00:30',
  },
  { value: '19:30', shown: { hour: 7, minute: 30, period: 'pm' }, choice: { hour: 8 }, result: '20:30' },
  { value: '', shown: { hour: 12, minute: 0, period: 'am' }, choice: { hour: 9 }, result: '09:00' },
  { value: 'abc', shown: { hour: 12, minute: 0, period: 'am' }, choice: { minute: 15 }, result: '00:15' },
])('choosing $choice at "$value" gives $result', ({ value, shown, choice, result }) => {
  expect(readTimeOfDay(value)).toEqual(shown)
  expect(toTimeOfDay({ ...readTimeOfDay(value), ...choice })).toBe(result)
})
