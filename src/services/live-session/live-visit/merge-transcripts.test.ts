import { expect, test } from 'vitest'
import { mergeTranscripts } from './merge-transcripts'

/** "3 Yes." is a line that was said in second 3, "3<2 Yes." one that was saved in second 2 as a beginning. */
const lines = (...said: string[]) =>
  said.map((line) => {
    const [times = '', ...text] = line.split(' ')
    const [timestamp, begunAt] = times.split('<').map(Number)
    return { speaker: 'speaker-1' as const, timestamp: timestamp ?? 0, begunAt, text: text.join(' ') }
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
    stored: ['1 Hello.', '2.0005 it hurts since'],
    own: ['1 Hello.', '4<2.0005 It hurts since Monday.'],
    becomes: ['1 Hello.', '4<2.0005 It hurts since Monday.'],
    isStored: false,
  },
  {
    title: 'another window went on before a line was finished',
    stored: ['1 Hello.', '2.0005 it hurts', '3 Elsewhere.'],
    own: ['1 Hello.', '4<2.0005 It hurts since Monday.'],
    becomes: ['1 Hello.', '3 Elsewhere.', '4<2.0005 It hurts since Monday.'],
    isStored: false,
  },
  {
    title: 'a line that nobody finished stays',
    stored: ['1 Hello.', '2.0005 it hurts'],
    own: ['1 Hello.'],
    becomes: ['1 Hello.', '2.0005 it hurts'],
    isStored: true,
  },
  {
    title: 'another window has finished what it had only begun when it was read here',
    stored: ['1 Hello.', '3 It hurts since Monday.'],
    own: ['1 Hello.', '2.0005 it hurts'],
    becomes: ['1 Hello.', '3 It hurts since Monday.'],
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
  const merged = mergeTranscripts(lines(...stored), lines(...own))
  expect(merged).toEqual({ transcript: lines(...becomes), isStored })
})
