import { withoutWords } from './words.ts'

const LONGEST_TITLE = 48

/** What the question was about, in a few words. */
export function titleOf(question: string): string {
  const text = withoutWords(question)
    .replaceAll(/\s+/g, ' ')
    .replace(/[?.!\s]+$/, '')
  if (!text) return question ? 'Overview' : 'Files'
  const words = text.split(' ')
  while (words.length > 1 && words.join(' ').length > LONGEST_TITLE) words.pop()
  const title = words.join(' ').slice(0, LONGEST_TITLE)
  return title.charAt(0).toUpperCase() + title.slice(1)
}
