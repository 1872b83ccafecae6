import { linesOfHtml } from '@/utils/markup/html-lines'
import { textToHtml } from '@/utils/markup/escape-html'

/** Each with a value: "x<b and y>c" holds no tag. */
const ATTRIBUTES = String.raw`(?:\s+[\w:-]+=(?:"[^"]*"|'[^']*'|[^\s"'>]+))*\s*/?`
const HAS_BLOCK_TAG = new RegExp(`</?(?:blockquote|br|div|h[1-6]|li|ol|p|table|ul)${ATTRIBUTES}>`, 'i')
const INLINE_TAG = new RegExp(`</?(?:a|b|code|em|i|mark|s|span|strong|sub|sup|u)${ATTRIBUTES}>`, 'gi')

/** One line for each block. A text without blocks counts as plain and keeps its signs. */
export const noteHtmlToPlainText = (html: string): string =>
  HAS_BLOCK_TAG.test(html) ? linesOfHtml(html) : withoutTags(html)

/** Not read as HTML: "& <5 mg" is to stay as it was typed. */
const withoutTags = (text: string) =>
  text
    .replaceAll(/<sup>(?=\s*[+−-]?\d)/gi, '$&^')
    .replaceAll(/<\/?(?:del|s|strike)>/gi, '~~')
    .replaceAll(INLINE_TAG, '')

export const noteDisplayText = (text: string, isHtml: boolean) => (isHtml ? linesOfHtml(text) : text)

// Personal notes are typed as plain text during a session and as rich text after it, which always has blocks.

const EMPTY_PARAGRAPH = /<p(?:\s[^>]*)?>(?:\s|&nbsp;|<br\s*\/?>)*<\/p>/gi
/** Takes no room, but makes an empty line one that counts. */
const NOTHING = '\u2060'

export const personalNotesToText = (notes: string) =>
  HAS_BLOCK_TAG.test(notes)
    ? linesOfHtml(notes.replaceAll(EMPTY_PARAGRAPH, `<p>${NOTHING}</p>`)).replaceAll(NOTHING, '')
    : notes

export const personalNotesToHtml = (notes: string) => (HAS_BLOCK_TAG.test(notes) ? notes : textToHtml(notes))
