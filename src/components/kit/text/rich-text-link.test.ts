import { expect, test } from 'vitest'
import { isLinkAddress } from './rich-text-link'

test.each([
  ['https://example.org/a?b=c', true],
  ['HTTP://example.org', true],
  ['mailto:office@example.org', true],
  ['tel:+15550100', true],
  ['javascript:alert(1)', false],
  [' java\nscript:alert(1)', false],
  ['data:text/html,<script>', false],
  ['vbscript:x', false],
  ['example.org', false],
])('a link to %j is allowed: %s', (address, isAllowed) => {
  expect(isLinkAddress(address)).toBe(isAllowed)
})
