import { expect, test } from 'vitest'
import { formatLastVisitRelative } from './last-visit-relative'

test.each([
  [new Date(2031, 4, 7, 8), 'today'],
  [new Date(2031, 4, 6, 23), 'yesterday'],
  [new Date(2031, 4, 5, 9), '2 days ago'],
  [new Date(2031, 4, 4, 23), '3 days ago'],
  [new Date(2031, 3, 7, 9), 'about 1 month ago'],
])('on May 7, a session of %s was %s', (lastVisit, text) => {
  expect(formatLastVisitRelative(lastVisit, new Date(2031, 4, 7)).toLowerCase()).toBe(text)
})
