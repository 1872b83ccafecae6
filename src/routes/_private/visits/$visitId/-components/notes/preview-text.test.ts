import { expect, test } from 'vitest'
import { previewLines, previewParts, splitTail } from './preview-text'

const linesOf = (html: string) =>
  previewParts(html, true).flatMap((part) =>
    previewLines(part, true).map(({ text, isHeading }) => (isHeading ? `# ${text}` : text)),
  )

test.each([
  ['<h2>Assess', ['# Assess']],
  ['<h2 class="a">Plan</h2><p>Stable, <b>no', ['# Plan', 'Stable, no']],
  ['<ul><li>One</li><li><p>Two</p></li></ul><p', ['- One', '- Two']],
  ['<p>a &lt; b &amp;lt; c &lt', ['a < b < c &lt']],
  ['<p>one<br />two</p>', ['one', 'two']],
])('%s is shown before the rest of it arrives', (html, lines) => {
  expect(linesOf(html)).toEqual(lines)
})

test('a word keeps its place while a long line grows, and old words stand still', () => {
  const line = Array.from({ length: 300 }, (_, index) => `word${index}`).join(' ')
  const before = splitTail(line.slice(0, 1_500))
  const after = splitTail(line.slice(0, 1_510))
  expect(before.settled + before.newest.map(({ word }) => word).join('')).toBe(line.slice(0, 1_500))
  expect(before.newest.length).toBeLessThan(70)
  expect(after.newest.slice(0, before.newest.length - 1)).toEqual(before.newest.slice(0, -1))
})
