import { expect, test } from 'vitest'
import { formatDurationHms } from '../times/duration-text'
import { getInitials } from './initials'

test.each([
  [0, '00:00:00'],
  [59.9, '00:00:59'],
  [3_661, '01:01:01'],
  [360_000, '100:00:00'],
])('%d seconds read as %s', (seconds, text) => {
  expect(formatDurationHms(seconds)).toBe(text)
})

test.each([
  ['Helen Marsh', 'HM'],
  ['  maría  del carmen ortiz', 'MD'],
  ['helen.marsh@demo.example', 'HM'],
  ['Prince', 'P'],
  ['', ''],
])('the initials of "%s" are "%s"', (name, initials) => {
  expect(getInitials(name)).toBe(initials)
})
