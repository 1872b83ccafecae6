import { expect, test } from 'vitest'
import { findMatches, indexForSearch, normalizeForSearch } from './transcript-search'

const search = (text: string, query: string) =>
  findMatches(indexForSearch(text), normalizeForSearch(query), 0)
    .segments.map(({ text, matchIndex }) => (matchIndex === null ? text : `[${text}]`))
    .join('|')

test.each([
  ['jose', 'José and JOSÉ', '[José]| and |[JOSÉ]'],
  ['é', 'the café', 'th|[e]| caf|[é]'],
  ['jose', 'Jose\u0301.', '[Jose\u0301]|.'],
  ['aa', 'aaa', '[aa]|a'],
  ['street', '😀 Main Street 😀', '😀 Main |[Street]| 😀'],
  ['x', 'nothing', 'nothing'],
])('%s in %s marks whole characters of the text as it was written', (query, text, marked) => {
  expect(search(text, query)).toBe(marked)
})

test('matches are counted over the whole transcript', () => {
  expect(findMatches(indexForSearch('no, no'), 'no', 4)).toEqual({
    nextMatchIndex: 6,
    segments: [
      { text: 'no', matchIndex: 4 },
      { text: ', ', matchIndex: null },
      { text: 'no', matchIndex: 5 },
    ],
  })
})
