import { expect, test } from 'vitest'
import { getChatDateGroup } from './chat-date-group'

const JUST_AFTER_MIDNIGHT = new Date(2031, 4, 31, 0, 1)

test.each([
  ['a time to come', new Date(2031, 5, 2), 'today'],
  ['two minutes ago, the day before', new Date(2031, 4, 30, 23, 59), 'yesterday'],
  ['7 calendar days', new Date(2031, 4, 24, 0, 0), 'week'],
  ['8 calendar days', new Date(2031, 4, 23, 23, 59), 'month'],
  ['30 calendar days', new Date(2031, 4, 1, 0, 0), 'month'],
  ['31 calendar days', new Date(2031, 3, 30, 23, 59), 'older'],
])('a chat of %s', (_, date, group) => {
  expect(getChatDateGroup(date.toISOString(), JUST_AFTER_MIDNIGHT)).toBe(group)
})

test('a chat without a readable time is an old one', () => {
  expect(getChatDateGroup('soon', JUST_AFTER_MIDNIGHT)).toBe('older')
})
