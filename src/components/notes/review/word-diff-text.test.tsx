import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { WordDiffText } from './word-diff-text'

test.each([
  { before: 'Take 5 mg', after: 'Take 10 mg', shown: 'Take <del>5</del> <ins>10</ins> mg' },
  { before: 'No falls. No ankle edema.', after: 'No falls.', shown: 'No falls. <del>No ankle edema.</del>' },
  { before: '', after: 'No sport.', shown: '<ins>No sport.</ins>' },
])('$shown: words are marked apart, blanks are not', async ({ before, after, shown }) => {
  const { container } = await render(<WordDiffText before={before} after={after} />)
  expect(container.innerHTML.replaceAll(/ class="[^"]*"/g, '')).toBe(shown)
})
