/*
 * Holds the tag manager to campaign keys and `ref`: one other key refuses the whole query, while
 * an empty query passes.
 */
import { expect, test } from 'vitest'
import { mayTagManagerRead } from './tag-manager'

test.each([
  ['', true],
  ['utm_source=mail&gclid=1&ref=friend', true],
  ['token=abc', false],
  ['code=abc&utm_source=mail', false],
  ['searchText=Helen', false],
  ['redirect=/patients?searchText=Helen', false],
])('the tag manager may see "%s": %s', (search, mayRead) => {
  expect(mayTagManagerRead(new URLSearchParams(search))).toBe(mayRead)
})
