/*
 * Checks which code parseChatError reports for a refused message and for bodies that it cannot
 * read.
 */
import { expect, test } from 'vitest'
import { parseChatError } from './chat-errors'

/**
 * Only the presence of a key in fields matters, so empty lists are enough.
 */
const refused = (fields: object) => ({ error: { code: 'validation_failed', message: 'Too long.', fields } })

// The emoji is one code point but two UTF-16 units: 60,000 of them have a length of 120,000 and
// are still within the limit.
test.each([
  ['a message over the limit', refused({ message: [] }), '🙂'.repeat(60_001), 'message_too_long'],
  ['a message at the limit', refused({ message: [] }), '🙂'.repeat(60_000), 'validation_failed'],
  ['another field', refused({ depth: [] }), 'a'.repeat(60_001), 'validation_failed'],
  ['an answer without a message', { error: { code: 'forbidden' } }, '', null],
  ['no answer', null, '', null],
])('%s is refused with its code', (_, body, sentText, code) => {
  expect(parseChatError(body, sentText).code).toBe(code)
})
