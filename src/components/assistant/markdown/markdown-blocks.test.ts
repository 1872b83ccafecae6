import { expect, test } from 'vitest'
import { pagesOfBlocks, splitMarkdown } from './markdown-blocks'

test.each([
  ['paragraphs', 'One\ntwo\n\nthree', ['One\ntwo\n\n', 'three']],
  ['a loose list with more below its items', '1. a\n\n   b\n\n2. c\n\nd', ['1. a\n\n   b\n\n2. c\n\n', 'd']],
  ['a list below its heading line', 'Take:\n- a\n\n- b', ['Take:\n- a\n\n- b']],
  ['lists that follow text', 'a\n\n- b', ['a\n\n', '- b']],
  ['code with blank lines', '```py\na\n\nb\n~~~\n\n```\n\nc', ['```py\na\n\nb\n~~~\n\n```\n\n', 'c']],
  ['code that is still being written', 'a\n\n````\nb\n\n```\n\nc', ['a\n\n', '````\nb\n\n```\n\nc']],
  ['indented code', 'a\n\n    b\n\n    c', ['a\n\n    b\n\n    c']],
])('%s are cut where they can be read apart', (_, text, blocks) => {
  expect(splitMarkdown(text)).toEqual(blocks)
})

test('a link finds its address in another block', () => {
  expect(splitMarkdown('See [this][guide].\n\nMore\n\n[guide]: https://example.org')).toEqual([
    '[guide]: https://example.org\n\nSee [this][guide].\n\n',
    'More\n\n',
    '[guide]: https://example.org\n\n[guide]: https://example.org',
  ])
})

test('a list of references stands in its place alone', () => {
  const blocks = ['See [1].\n\n', 'More [2]\n\n', '[1]: https://a.example Smith 2020\n[2]: https://b.example']
  expect(splitMarkdown(blocks.join(''))[0]).toBe('[2]: https://b.example\n\nSee [1].\n\n')
})

test('no page of a long answer begins with a heading', () => {
  const chapters = Array.from({ length: 15 }, (_, index) => [`## ${index}`, `Words ${index}`]).flat()
  expect(pagesOfBlocks(chapters).map((page) => [page.length, page[0]])).toEqual([
    [21, '## 0'],
    [9, 'Words 10'],
  ])
})
