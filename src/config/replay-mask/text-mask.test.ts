import { expect, test } from 'vitest'
import { maskReplayText } from './text-mask'

test.each([
  ['Summarize my sessions from this week', 'Summarize my sessions from this week'],
  ['  Summarize my\n sessions\tfrom this week ', '  Summarize my\n sessions\tfrom this week '],
  ['Ana María López', '*** ***** *****'],
  ['Mar 14, 2024', '*** *** ****'],
  ['120/80 👍', '****** **'],
  ['Ana López was added to the care team.', '*** ***** was added to the care team.'],
  ["What  changed across Ana's recent sessions?", "What  changed across ***'s recent sessions?"],
  [
    'You can still open Ana. Anyone on the care team or an admin can add you back.',
    'You can still open ***. Anyone on the care team or an admin can add you back.',
  ],
  ['Unirse a Riverside', 'Unirse a *********'],
  ['2 invitations sent.', '* invitations sent.'],
  [' \n', ' \n'],
  ['', ''],
])('%j is recorded as %j', (text, recorded) => {
  expect(maskReplayText(text)).toBe(recorded)
})

test('a long answer that grows word by word costs little more than covering each of its letters', () => {
  const note = 'Ana waits 5 min, sleeps badly · and takes 50% of her pills '.repeat(1500)
  const states = Array.from({ length: 100 }, (_, missing) => note.slice(0, note.length - missing))
  const timeOf = (mask: (text: string) => string) => {
    const startedAt = performance.now()
    for (const state of states) mask(state)
    return performance.now() - startedAt
  }
  const covering = timeOf((text) => text.replace(/\S/g, '*'))
  expect(timeOf(maskReplayText)).toBeLessThan(10 * covering)
})
