/*
 * Checks the rules for typed dates without a browser: a text and a caret position go in, and the
 * tidied text, the caret and the value come out.
 */
import { expect, test } from 'vitest'
import { normalizeDateText, typeDate, type TypedDate } from './date-typing'

/** `|` marks the caret. */
test.each<{ typed: string; result: TypedDate }>([
  { typed: '01052024|', result: { text: '01/05/2024', value: '2024-01-05' } },
  { typed: '1/5/2024|', result: { text: '1/5/2024', value: '2024-01-05' } },
  { typed: '1/|', result: { text: '1/' } },
  { typed: '/|', result: { text: '', value: '' } },
  { typed: '01/05/20245|', result: { text: '01/05/2024', value: '2024-01-05' } },
  { typed: '02/30/2024|', result: { text: '02/30/2024' } },
  { typed: '|', result: { text: '', value: '' } },
  { typed: '03/1|9/2024', result: { text: '03/19/2024', value: '2024-03-19' } },
  { typed: '03/x|9/2024', result: { text: '03/9/2024', caret: 3, value: '2024-03-09' } },
])('typing $typed', ({ typed, result }) => {
  // The marker's index is also the caret's position once the marker is removed: `03/x|9/2024`
  // gives caret 4, and dropping the x moves it to 3. `toEqual` ignores undefined properties, so a
  // row without `value` or `caret` expects none.
  expect(typeDate(typed.replace('|', ''), typed.indexOf('|'))).toEqual(result)
})

test('leaving the field hands on a complete date, and anything else as typed', () => {
  expect(['1/5/2024', '13/40/2024', ''].map(normalizeDateText)).toEqual(['2024-01-05', '13/40/2024', ''])
})
