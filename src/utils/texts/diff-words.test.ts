import { expect, test } from 'vitest'
import { changeRatioBucket } from './change-ratio'
import { diffWords } from './diff-words'

test('replaced words show the old before the new', () => {
  expect(diffWords('a b', 'a c')).toEqual([
    { type: 'same', text: 'a ' },
    { type: 'deleted', text: 'b' },
    { type: 'inserted', text: 'c' },
  ])
  expect(diffWords('sleeps badly', 'sleeps very badly now')).toEqual([
    { type: 'same', text: 'sleeps ' },
    { type: 'inserted', text: 'very ' },
    { type: 'same', text: 'badly' },
    { type: 'inserted', text: ' now' },
  ])
})

test('texts too long to compare count as replaced', () => {
  const words = (word: string) => Array(3_000).fill(word).join(' ')
  expect(diffWords(words('a'), words('b')).map(({ type }) => type)).toEqual(['deleted', 'inserted'])
})

const tenWords = 'one two three four five six seven eight nine ten'

test.each([
  ['one two', 'sm'],
  ['one 2', 'md'],
  ['1 2', 'lg'],
  ['1 2 3 4', 'full_rewrite'],
])('a text of ten words whose beginning became "%s" changed by %s', (beginning, bucket) => {
  const edited = [...beginning.split(' '), ...tenWords.split(' ').slice(beginning.split(' ').length)].join(
    ' ',
  )
  expect(changeRatioBucket([{ original: tenWords, edited }])).toBe(bucket)
})

test('a text written into nothing is a full rewrite', () => {
  expect(changeRatioBucket([{ original: '', edited: 'Stable.' }])).toBe('full_rewrite')
})
