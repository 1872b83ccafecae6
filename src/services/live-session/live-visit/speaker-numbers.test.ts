import { expect, test } from 'vitest'
import { isNumberedAnew } from './speaker-numbers'

const line = (speaker: 'speaker-1' | 'unknown') => ({ speaker, text: 'Good morning.', timestamp: 1 })
const visit = (...transcript: ReturnType<typeof line>[]) => ({ transcript, recordingInterruptions: [] })
const [named, unnamed] = [line('speaker-1'), line('unknown')]

test.each([
  ['was stored without one, and got it elsewhere', { ...visit(unnamed), saved: visit(unnamed) }, true],
  ['was stored without one, and got it here', { ...visit(named), saved: visit(unnamed) }, false],
  [
    'was saved here by a save without an answer, and taken back',
    { ...visit(unnamed), saved: visit() },
    false,
  ],
])('the name of a line that %s', (_, own, isAnew) => {
  expect(isNumberedAnew(visit(named), own)).toBe(isAnew)
})
