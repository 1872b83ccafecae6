/*
 * Checks the search for names: parts of words count, in any order, with umlauts typed plainly or
 * spelled out.
 */
import { expect, test } from 'vitest'
import { holdsWords } from './plain-words.ts'

// An empty search finds any text.
test.each([
  { text: 'María García', typed: 'garcia maria', isFound: true },
  { text: 'Jörg Müller', typed: 'mueller', isFound: true },
  { text: 'Jörg Müller', typed: 'Muller jo', isFound: true },
  { text: 'Anna Mueller', typed: 'Müller', isFound: true },
  { text: 'Anna Mueller', typed: 'anna moeller', isFound: false },
  { text: 'Anna Mueller', typed: '', isFound: true },
])('"$typed" finds $text: $isFound', ({ text, typed, isFound }) => {
  expect(holdsWords(text, typed)).toBe(isFound)
})
