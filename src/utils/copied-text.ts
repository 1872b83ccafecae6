import { linesOfHtml } from './html-lines'
import { withStyledGaps } from './styled-gaps'
import { withGaps } from './with-gaps'

/**
 * Programs copy the same words twice, as HTML and as plain text, and either lacks what the other says. HTML lacks the
 * gaps that a page makes by its layout: "3" and "3.5" beside each other would become 33.5. Plain text has no words struck
 * out, no raised figures and no signs of Word's own fonts. So the HTML is read, with the gaps of the plain text.
 */
interface CopiedText {
  html: string
  text: string
}

export function copiedText(data: DataTransfer | null): CopiedText {
  const html = data?.getData('text/html') ?? ''
  const text = data?.getData('text/plain').replaceAll('\r\n', '\n') ?? ''
  return { html, text: withStyledGaps(html, text) }
}

/** For a field of formatted text. */
export const asFormatted = ({ html, text }: CopiedText) => withGaps(html, text)

/** For a field of plain text. */
export function asPlain({ html, text }: CopiedText): string {
  const lines = linesOfHtml(withGaps(html, text))
  return signsIn(lines) > signsIn(text) ? lines : text
}

const signsIn = (text: string) => text.match(/[µ\p{S}\p{Script=Greek}]/gu)?.length ?? 0
