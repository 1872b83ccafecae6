import { expect, test } from 'vitest'
import { mergeTranscripts } from './merge-transcripts'

/** "3 Yes." is a line that was said in second 3. */
const lines = (...said: string[]) =>
  said.map((line) => {
    const [timestamp = '', ...text] = line.split(' ')
    return { speaker: 'speaker-1' as const, timestamp: Number(timestamp), text: text.join(' ') }
  })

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
    title: 'a line was saved before it was finished',
    stored: ['1 Hello.', '2.5 it hurts since'],
    own: ['1 Hello.', '4 It hurts since Monday.'],
    becomes: ['1 Hello.', '4 It hurts since Monday.'],
    isStored: false,
  },
  {
    title: 'a line that nobody finished stays',
    stored: ['1 Hello.', '2 it hurts'],
    own: ['1 Hello.'],
    becomes: ['1 Hello.', '2 it hurts'],
    isStored: true,
  },
  {
    title: 'a beginning stays when another window went on after it',
    stored: ['1 Hello.', '2.5 it hurts', '4 Elsewhere.'],
    own: ['1 Hello.'],
    becomes: ['1 Hello.', '2.5 it hurts', '4 Elsewhere.'],
    isStored: true,
  },
  {
    title: 'the backend rounds the time',
    stored: ['1 Hello.', '2 Yes.'],
    own: ['1.4 Hello.', '2.4 Yes.'],
    becomes: ['1.4 Hello.', '2.4 Yes.'],
    isStored: true,
  },
])('$title', ({ stored, own, becomes, isStored }) => {
  const merged = mergeTranscripts(lines(...stored), lines(...own), { unfinished: [2.5] })
  expect(merged).toEqual({ transcript: lines(...becomes), isStored })
})

test('what another window had only begun when it was read here is not kept beside the finished line', () => {
  const own = lines('1 Hello.', '2 it hurts')
  const stored = lines('1 Hello.', '3 It hurts since Monday.')
  expect(mergeTranscripts(stored, own, { lastKnown: own[1] })).toEqual({ transcript: stored, isStored: true })
})
