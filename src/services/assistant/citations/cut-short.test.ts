/*
 * Checks that a cut-off text gets its ellipsis, except after a finished sentence or in fenced
 * code, and with a blank after an address.
 */
import { expect, test } from 'vitest'
import { ensureTerminalPunctuation } from './cut-short'

test.each([
  ['She takes ', 'She takes…'],
  ['She takes 5 mg. ', 'She takes 5 mg. '],
  ['```js\nrun(', '```js\nrun('],
  ['```\nrun()\n```', '```\nrun()\n```'],
  ['Take `x`', 'Take `x`…'],
  ['See https://example.org/guide', 'See https://example.org/guide …'],
])('%j, cut short, reads %j', (text, shown) => {
  expect(ensureTerminalPunctuation(text)).toBe(shown)
})
