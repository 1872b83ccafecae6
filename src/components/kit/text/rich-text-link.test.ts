import { expect, test } from 'vitest'
import { toLinkAddress } from './rich-text-link'

test.each([
  ['https://example.org/a?b=c', 'https://example.org/a?b=c'],
  ['HTTP://example.org', 'HTTP://example.org'],
  ['mailto:office@example.org', 'mailto:office@example.org'],
  ['tel:+15550100', 'tel:+15550100'],
  ['www.guide.example', 'https://www.guide.example'],
  ['guide.example:8080/dose?of=x', 'https://guide.example:8080/dose?of=x'],
  ['office@example.org', 'mailto:office@example.org'],
  ['javascript:alert(1)', undefined],
  [' java\nscript:alert(1)', undefined],
  ['data:text/html,<script>', undefined],
  ['vbscript:x', undefined],
  ['guideline', undefined],
])('%j as the address of a link is %s', (text, address) => {
  expect(toLinkAddress(text)).toBe(address)
})
