import { expect, test } from 'vitest'
import { formatSlotRange, minutesToTime, slotDurationBetween, snapToSlot, timeToMinutes } from './day-minutes'

test.each([
  ['10:07', '10:00'],
  ['10:08', '10:15'],
  ['00:00', '00:00'],
  ['24:00', '23:45'],
])('a pointer at %s picks %s', (pointer, slot) =>
  expect(minutesToTime(snapToSlot(timeToMinutes(pointer) / 1440))).toBe(slot),
)

test.each([
  { title: 'a click', from: 540, to: 540, minutes: 30 },
  { title: 'a quarter of an hour', from: 540, to: 555, minutes: 15 },
  { title: 'fifty minutes', from: 540, to: 590, minutes: 45 },
  { title: 'an hour and a half', from: 540, to: 630, minutes: 60 },
  { title: 'a drag upwards', from: 540, to: 480, minutes: 30 },
])('$title gives a session of $minutes minutes', ({ from, to, minutes }) =>
  expect(slotDurationBetween(from, to)).toBe(minutes),
)

test.each([
  [540, 30, '9:00 - 9:30 AM'],
  [690, 60, '11:30 AM - 12:30 PM'],
  [1425, 30, '11:45 PM - 12:15 AM'],
])('minute %d for %d minutes reads %s', (start, duration, text) =>
  expect(formatSlotRange(start, duration)).toBe(text),
)
