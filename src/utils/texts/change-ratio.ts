import { diffWords } from './diff-words'

/** How much of a text somebody rewrote, without a word of it. */
export type ChangeRatioBucket = 'sm' | 'md' | 'lg' | 'full_rewrite'

const wordsOf = (text: string) => text.split(/\s+/).filter(Boolean)

export function changeRatioBucket(edits: readonly { original: string; edited: string }[]): ChangeRatioBucket {
  let changed = 0
  let total = 0
  for (const { original, edited } of edits) {
    const before = wordsOf(original)
    changed += countChangedWords(before, wordsOf(edited))
    total += before.length
  }
  const ratio = changed / Math.max(total, 1)
  if (ratio >= 0.8) return 'full_rewrite'
  if (ratio >= 0.4) return 'lg'
  return ratio >= 0.15 ? 'md' : 'sm'
}

/** Most edits touch one place, so only what lies between the shared ends is compared. */
function countChangedWords(before: readonly string[], after: readonly string[]) {
  const shorter = Math.min(before.length, after.length)
  let start = 0
  while (start < shorter && before[start] === after[start]) start += 1
  let end = 0
  while (end < shorter - start && before.at(-1 - end) === after.at(-1 - end)) end += 1

  const middleOf = (words: readonly string[]) => words.slice(start, words.length - end).join(' ')
  return diffWords(middleOf(before), middleOf(after))
    .filter(({ type }) => type !== 'same')
    .reduce((count, { text }) => count + wordsOf(text).length, 0)
}
