import { expect, test } from 'vitest'
import type { ChatStreamEvent } from '../stream/events'
import { createRepetitionFilter } from './repeated-tokens'

const piece = (token: string, seq: number): ChatStreamEvent => ({ type: 'token', data: { token, seq } })

test.each([
  ['a number each', [piece('5', 1), piece('5', 1), piece(' mg', 2), piece(' mg', 2)], '5 mg'],
  ['one number together', [piece('5', 1), piece('5', 1), piece('5', 1), piece(' mg', 1)], '555 mg'],
  ['no number', [piece('5', 0), piece('5', 0)], '55'],
])('equal pieces of text that have %s read as they were said', (_, events, text) => {
  const shown = events.flatMap(createRepetitionFilter())
  expect(shown.map((event) => event.type === 'token' && event.data.token).join('')).toBe(text)
})
