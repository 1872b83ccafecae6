/*
 * Checks how stored and own transcript lines are merged, and whether the result counts as stored
 * already.
 */
import { expect, test } from 'vitest'
import { mergeTranscripts } from './merge-transcripts'

/** "3 Yes." is a line that was said in second 3. */
const lines = (...said: string[]) =>
  said.map((line) => {
    const [timestamp, ...text] = line.split(' ')
    // "7 Here again." becomes timestamp 7 and text "Here again.".
    return { speaker: 'speaker-1' as const, timestamp: Number(timestamp), text: text.join(' ') }
  })

// Equal text alone is no match: "Yes." at 2 and at 3 are a full second apart, so both stay. At 2
// and 2.4 they are one line, and the own time is kept.
test.each([
  {
    title: 'the answer to a save was lost',
    stored: ['1 Hello.', '2 Yes.'],
    own: ['1 Hello.', '2 Yes.', '3 Yes.'],
    becomes: ['1 Hello.', '2 Yes.', '3 Yes.'],
    isStored: false,
  },
  {
    title: 'another window went on meanwhile',
    stored: ['1 Hello.', '5 Elsewhere.', '6 Later.'],
    own: ['1 Hello.', '3 Here.', '7 Here again.'],
    becomes: ['1 Hello.', '3 Here.', '5 Elsewhere.', '6 Later.', '7 Here again.'],
    isStored: false,
  },
  {
    title: 'the backend rounds the time',
    stored: ['1 Hello.', '2 Yes.'],
    own: ['1.4 Hello.', '2.4 Yes.'],
    becomes: ['1.4 Hello.', '2.4 Yes.'],
    isStored: true,
  },
])('$title', ({ stored, own, becomes, isStored }) => {
  const merged = mergeTranscripts(lines(...stored), lines(...own))
  expect(merged).toEqual({ transcript: lines(...becomes), isStored })
})

test('who said a line may be corrected here, or in another window', () => {
  const [line] = lines('1 Yes.')
  const corrected = { ...line!, speaker: 'speaker-2' as const }
  expect(mergeTranscripts([line!], [corrected])).toEqual({ transcript: [corrected], isStored: false })
  // The third argument must hold the very object that is in the own lines, since saved lines are
  // looked up by reference.
  expect(mergeTranscripts([corrected], [line!], [line!])).toEqual({ transcript: [corrected], isStored: true })
})
