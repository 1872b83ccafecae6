import { expect, test } from 'vitest'
import { normalizeForSearch } from '@/utils/texts/search-text'
import { findMatches, indexForSearch, locateMatch } from './transcript-search'

const search = (text: string, query: string) =>
  findMatches(indexForSearch(text), normalizeForSearch(query)).map(({ start, end }) => text.slice(start, end))

test.each([
  ['jose', 'José and JOSÉ', ['José', 'JOSÉ']],
  ['é', 'the café', ['e', 'é']],
  ['jose', 'Jose\u0301.', ['Jose\u0301']],
  ['aa', 'aaa', ['aa']],
  ['street', '😀 Main Street 😀', ['Street']],
  ['anna', '😀 Jose\u0301 😀 Anna', ['Anna']],
  ['ΟΔΟΣ', 'Η οδοσ, Οδός', ['οδοσ']],
  ['하', '한하', ['한', '하']],
  ['2^3', '2^3 and 23', ['2^3', '23']],
  ['x', 'nothing', []],
])('%s in %s is found in whole characters of the text as it was written', (query, text, found) => {
  expect(search(text, query)).toEqual(found)
})

test('matches are counted over the whole transcript', () => {
  const matches = ['no, no', 'yes', 'no'].map((text) => findMatches(indexForSearch(text), 'no'))
  expect([0, 1, 2, 3].map((index) => locateMatch(matches, index))).toEqual([
    { entry: 0, match: { start: 0, end: 2 } },
    { entry: 0, match: { start: 4, end: 6 } },
    { entry: 2, match: { start: 0, end: 2 } },
    undefined,
  ])
})
