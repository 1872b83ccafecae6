import { expect, test } from 'vitest'
import { maskReplayAttribute } from './attribute-mask'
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

test('a recorded style sheet does not tell who uses the computer', () => {
  const sheet = (folder: string) => `@font-face { src: url("file:///${folder}a.woff2") } b { color: red }`
  expect(maskReplayAttribute('_cssText', sheet("C:/Users/Jane%20O'Doe/dist/assets/"))).toBe(sheet(''))
})
