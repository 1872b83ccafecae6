import { textToHtml } from './escape-html'
import { linesOfHtml } from './html-lines'

/**
 * Programs copy the same words twice, as HTML and as plain text, and either can lack what the other says. HTML lacks the
 * gaps that a page makes by its layout: "3" and "3.5" beside each other would become 33.5. Plain text has no words struck
 * out, no raised figures and no signs of Word's own fonts.
 */
interface CopiedText {
  html: string
  text: string
}

export const copiedText = (data: DataTransfer | null): CopiedText => ({
  html: data?.getData('text/html') ?? '',
  text: data?.getData('text/plain').replaceAll('\r\n', '\n') ?? '',
})

/** For a field of formatted text. */
export const asFormatted = ({ html, text }: CopiedText) => (lacksGaps(html, text) ? textToHtml(text) : html)

/** For a field of plain text. */
export function asPlain({ html, text }: CopiedText): string {
  const lines = linesOfHtml(html)
  return signsIn(lines) > signsIn(text) && !lacksGaps(html, text) ? lines : text
}

const signsIn = (text: string) => text.match(/[µ\p{S}\p{Script=Greek}]/gu)?.length ?? 0

function lacksGaps(html: string, text: string): boolean {
  const lines = linesOfHtml(html)
  if (COLUMNS.test(text) && !COLUMNS.test(lines)) return true
  const words = wordsOf(text)
  const known = new Set(words)
  return wordsOf(lines).some((word) => !known.has(word) && isGlued(word, words))
}

const COLUMNS = /[\p{L}\p{N}]{2}[ \u00A0]{3,}\S/u
const wordsOf = (text: string) => text.split(/\s+/).filter(Boolean)

/** Whether it is two or more of the words, one after the other. */
const isGlued = (word: string, words: readonly string[]) =>
  words.some((first, index) => {
    let end = index
    let rest = word
    for (let next: string | undefined = first; next && rest.startsWith(next); next = words[end]) {
      rest = rest.slice(next.length)
      end += 1
    }
    return rest === '' && end > index + 1
  })
