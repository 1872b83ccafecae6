import { flattenHtml } from '@/utils/flatten-html'
import { parseHtml } from '@/utils/parse-html'
import { escapeHtml } from './escape-html'

/** Each with a value: "x<b and y>c" holds no tag. */
const ATTRIBUTES = String.raw`(?:\s+[\w:-]+=(?:"[^"]*"|'[^']*'|[^\s"'>]+))*\s*/?`
const HAS_BLOCK_TAG = new RegExp(`</?(?:blockquote|br|div|h[1-6]|li|ol|p|table|ul)${ATTRIBUTES}>`, 'i')
const INLINE_TAG = new RegExp(`</?(?:a|b|code|em|i|mark|s|span|strong|sub|sup|u)${ATTRIBUTES}>`, 'gi')
const LINES = 'h1, h2, h3, li, ol, p, ul'

/** One line for each block. A text without blocks counts as plain and keeps its signs. */
export const noteHtmlToPlainText = (html: string): string =>
  HAS_BLOCK_TAG.test(html) ? linesOfHtml(html) : html.replaceAll(INLINE_TAG, '')

export const noteDisplayText = (text: string, isHtml: boolean) => (isHtml ? linesOfHtml(text) : text)

function linesOfHtml(html: string): string {
  const body = parseHtml(flattenHtml(html).replaceAll(/[ \t\r\n\f]+/g, ' '))
  for (const list of body.querySelectorAll('ol, ul')) markItems(list)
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
}

/** As the list shows them. The editor puts the text of an item into a paragraph. */
function markItems(list: Element) {
  let number = Number(list.getAttribute('start') ?? 1)
  for (const item of list.children) {
    const { firstChild } = item
    const text = firstChild instanceof HTMLParagraphElement ? firstChild : item
    text.prepend(list.localName === 'ol' ? `${number}. ` : '- ')
    number += 1
  }
}

// Personal notes are typed as plain text during a session and as rich text after it, which always has blocks.

const EMPTY_PARAGRAPH = /<p(?:\s[^>]*)?>(?:\s|&nbsp;|<br\s*\/?>)*<\/p>/gi
/** Takes no room, but makes an empty line one that counts. */
const NOTHING = '\u2060'

export const personalNotesToText = (notes: string) =>
  HAS_BLOCK_TAG.test(notes)
    ? linesOfHtml(notes.replaceAll(EMPTY_PARAGRAPH, `<p>${NOTHING}</p>`)).replaceAll(NOTHING, '')
    : notes

export const personalNotesToHtml = (notes: string) =>
  HAS_BLOCK_TAG.test(notes)
    ? notes
    : notes
        .split('\n')
        .map((line) => `<p>${escapeHtml(line)}</p>`)
        .join('')
