import { flattenHtml } from '@/utils/flatten-html'
import { writeListSigns } from '@/utils/list-signs'
import { parseHtml } from '@/utils/parse-html'
import { TAB_IN_HTML } from '@/utils/tab-in-html'
import { textToHtml } from './escape-html'

/** Each with a value: "x<b and y>c" holds no tag. */
const ATTRIBUTES = String.raw`(?:\s+[\w:-]+=(?:"[^"]*"|'[^']*'|[^\s"'>]+))*\s*/?`
const HAS_BLOCK_TAG = new RegExp(`</?(?:blockquote|br|div|h[1-6]|li|ol|p|table|ul)${ATTRIBUTES}>`, 'i')
const INLINE_TAG = new RegExp(`</?(?:a|b|code|em|i|mark|s|span|strong|sub|sup|u)${ATTRIBUTES}>`, 'gi')
const LINES = 'h1, h2, h3, li, ol, p, ul'

const POWER = new RegExp(`<sup${ATTRIBUTES}>(?=\\s*[+−-]?\\d)`, 'gi')
const STRUCK_OUT = new RegExp(`</?(?:del|s|strike)${ATTRIBUTES}>`, 'gi')

/** Without their looks, "10⁹" would be 109, and a dose that was struck out would count again. */
const withSignsForLooks = (html: string) => html.replaceAll(POWER, '$&^').replaceAll(STRUCK_OUT, '~~')

/** One line for each block. A text without blocks counts as plain and keeps its signs. */
export const noteHtmlToPlainText = (html: string): string =>
  HAS_BLOCK_TAG.test(html) ? linesOfHtml(html) : withSignsForLooks(html).replaceAll(INLINE_TAG, '')

export const noteDisplayText = (text: string, isHtml: boolean) => (isHtml ? linesOfHtml(text) : text)

function linesOfHtml(html: string): string {
  const body = parseHtml(withSignsForLooks(flattenHtml(html)).replaceAll(/[ \t\r\n\f]+/g, ' '))
  writeListSigns(body)
  for (const lineBreak of body.querySelectorAll('br')) lineBreak.replaceWith('\n')
  for (const line of body.querySelectorAll(LINES)) {
    line.before('\n')
    line.after('\n')
  }
  return (body.textContent ?? '')
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
    .join('\n')
    .replaceAll(TAB_IN_HTML, '\t')
}

// Personal notes are typed as plain text during a session and as rich text after it, which always has blocks.

const EMPTY_PARAGRAPH = /<p(?:\s[^>]*)?>(?:\s|&nbsp;|<br\s*\/?>)*<\/p>/gi
/** Takes no room, but makes an empty line one that counts. */
const NOTHING = '\u2060'

export const personalNotesToText = (notes: string) =>
  HAS_BLOCK_TAG.test(notes)
    ? linesOfHtml(notes.replaceAll(EMPTY_PARAGRAPH, `<p>${NOTHING}</p>`)).replaceAll(NOTHING, '')
    : notes

export const personalNotesToHtml = (notes: string) => (HAS_BLOCK_TAG.test(notes) ? notes : textToHtml(notes))
