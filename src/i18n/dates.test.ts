import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import * as dates from './dates'

beforeAll(() => {
  vi.stubEnv('TZ', 'America/New_York')
  vi.useFakeTimers({ now: new Date('2024-03-15T18:05:00Z'), toFake: ['Date'] })
})
afterAll(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
})

test('times read as a clinician in New York sees them', () => {
  const shown = {
    date: dates.formatDate('2024-03-15T01:30:00Z'),
    dayInUtc: dates.formatDateIgnoringZone('2024-03-15T00:00:00Z'),
    dateTime: dates.formatDateTime('2024-03-15T13:30:00Z'),
    inZone: dates.formatDateTimeInZone('2024-03-15T13:30:00Z', 'Europe/Madrid').replace(/\s/g, ' '),
    weekdayInZone: dates.formatWeekdayDateInZone('2024-03-15T23:30:00Z', 'Europe/Madrid'),
    day: dates.formatIsoDateLong('2024-03-15'),
    shortDay: dates.formatIsoDateShort('2024-03-15'),
    heading: dates.formatDayHeading('2024-03-15'),
    time: dates.formatTimeOfDay('2024-03-15', '14:05'),
    duration: [59, 3_725].map(dates.formatDurationHoursMinutes),
  }
  expect(shown).toEqual({
    date: 'Mar 14, 2024',
    dayInUtc: 'Mar 15, 2024',
    dateTime: 'Mar 15, 2024, 9:30 AM',
    inZone: 'Mar 15, 2024, 2:30 PM',
    weekdayInZone: 'Saturday, March 16',
    day: 'Friday, March 15',
    shortDay: 'Mar 15',
    heading: 'Friday, March 15',
    time: '2:05 PM',
    duration: ['0m', '1h 2m'],
  })
})

test.each([
  ['2024-03-15T13:30:00Z', 'today', '9:30 AM'],
  ['2024-03-14T13:30:00Z', 'yesterday', 'yesterday 9:30 AM'],
  ['2024-03-09T14:30:00Z', '9 Mar', 'Sat 9:30 AM'],
  // The same weekday as today.
  ['2024-03-08T23:30:00Z', '8 Mar', '8 Mar'],
  ['2024-03-01T13:30:00Z', '1 Mar', '1 Mar'],
  ['2023-12-01T13:30:00Z', '1 Dec 2023', '1 Dec 2023'],
  ['not-a-date', '', ''],
  [null, '', ''],
])('%s is near as %s and %s', (timestamp, label, relative) => {
  const today = new Date(2024, 2, 15)
  expect([dates.formatDayLabel(timestamp, today), dates.formatRelativeTimestamp(timestamp, today)]).toEqual([
    label,
    relative,
  ])
})

test('what has happened is never yet to come', () => {
  const now = new Date('2024-03-15T13:30:00Z')
  const times = ['2024-03-15T13:30:40Z', '2024-03-15T11:30:00Z']
  expect(times.map((time) => dates.formatTimeAgo(time, now))).toEqual([
    'less than a minute ago',
    'about 2 hours ago',
  ])
})

test('short dates say the year wherever it is not this one', () => {
  const times = ['2024-01-01T05:00:00Z', '2024-01-01T04:59:00Z', '2025-01-01T05:00:00Z']
  expect(times.map((time) => [dates.formatShortDateTime(time), dates.formatCompactDateTime(time)])).toEqual([
    ['Jan 1, 12:00 AM', '01/01, 12:00 AM'],
    ['Dec 31, 2023, 11:59 PM', '12/31/2023, 11:59 PM'],
    ['Jan 1, 2025, 12:00 AM', '01/01/2025, 12:00 AM'],
  ])
})

test('what cannot be read is shown as such and never throws', () => {
  expect(dates.formatDate('')).toBe('—')
  expect(dates.formatDate('not-a-date')).toBe('—')
  expect(dates.formatDateTimeInZone('2024-03-15T13:30:00Z', 'Nowhere/Land')).toBe('—')
  expect(dates.formatIsoDateLong('2024-02-31')).toBe('—')
  expect(dates.formatDayHeading('soon')).toBe('soon')
  expect(dates.formatTimeOfDay('soon', '14:05')).toBe('14:05')
})

test('a visit begins at the local time of its form', () => {
  expect(dates.toVisitDateRange('2024-03-15', '14:05', 50)).toEqual({
    startDate: '2024-03-15T18:05:00.000Z',
    endDate: '2024-03-15T18:55:00.000Z',
  })
})

test.each([
  ['2024-02-13T18:05:00Z', 0],
  ['2024-03-14T06:05:00Z', 29],
  ['2024-03-15T18:05:00Z', 30],
  ['', 0],
])('of 30 days since %s there are %i left', (start, left) => {
  expect(dates.daysLeft(start, new Date())).toBe(left)
})

test.each([
  ['123', '12/3'],
  ['/', ''],
  ['1/2/20245', '1/2/2024'],
  ['1a/2', '1/2'],
  ['12152024', '12/15/2024'],
])('typing %s gives %s', (typed, shown) => {
  expect(dates.maskTypedDate(typed)).toBe(shown)
})

test('typed and stored days turn into each other, and days that do not exist into nothing', () => {
  expect(dates.maskTypedDate('1x2/2024/9/9', false)).toBe('12/2024/9')
  expect(dates.parseUsDate('2/30/2024')).toBeNull()
  const typed = dates.parseUsDate('2/9/2024')
  expect(typed && dates.toIsoDate(typed)).toBe('2024-02-09')
  expect(dates.isoToUsDate('2024-02-09')).toBe('02/09/2024')
  expect(dates.isoToUsDate('2024-2-9')).toBe('2024-2-9')
})

test('a day stays that day where the clocks change at midnight', () => {
  vi.stubEnv('TZ', 'America/Santiago')
  const days = ['2024-09-08T00:00:00Z', '2024-04-07T00:00:00Z'].map(dates.formatDateIgnoringZone)
  vi.stubEnv('TZ', 'America/New_York')
  expect(days).toEqual(['Sep 8, 2024', 'Apr 7, 2024'])
})
