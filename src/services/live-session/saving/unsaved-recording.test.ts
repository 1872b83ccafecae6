import { expect, test } from 'vitest'
import { withUnsavedLines } from './unsaved-recording'

const lines = (words: string) =>
  words.split(' ').map((text, index) => ({ speaker: 'speaker-1', text, timestamp: index }))

test.each([
  { stored: 'a b', said: 'a b c d', savedLines: 2, becomes: 'a b c d' },
  { stored: 'a b unfin', said: 'a b unfinished c', savedLines: 2, becomes: 'a b unfinished c' },
  { stored: 'a b c', said: 'a b c d', savedLines: 1, becomes: 'a b c d' }, // the answer to a save was lost
  { stored: 'a b x y z', said: 'a b c', savedLines: 2, becomes: 'a b x y z c' },
  { stored: 'a x y', said: 'a b c d', savedLines: 1, becomes: 'a x y b c d' },
])('"$said", of which $savedLines were saved, meets "$stored"', ({ stored, said, savedLines, becomes }) => {
  const joined = withUnsavedLines(lines(stored), lines(said), savedLines)
  expect(joined.map(({ text }) => text).join(' ')).toBe(becomes)
  expect(joined.map(({ order }) => order)).toEqual(joined.map((_, index) => index + 1))
})
