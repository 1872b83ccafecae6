import { escapeHtml, parseHtml } from './html'

const tagPattern = (names: string, flags = 'gi') =>
  new RegExp(String.raw`</?(?:${names})(?:\s(?:"[^"]*"|'[^']*'|[^'">])*)?/?>`, flags)

const INLINE_TAG = tagPattern('a|b|code|em|i|mark|s|span|strong|sub|sup|u')
const BLOCK_TAGS = 'blockquote|br|div|h[1-6]|li|ol|p|ul'
const BLOCK_TAG = tagPattern(BLOCK_TAGS)
const HAS_BLOCK_TAG = tagPattern(BLOCK_TAGS, 'i')
const ORDERED_LIST = /<ol(?:\s[^>]*)?>.*?<\/ol>/gis
/** The editor puts the text of an item into a paragraph, which is no line of its own. */
const ITEM_START = /<li(?:\s[^>]*)?>(?:\s*<p(?:\s[^>]*)?>)?/gi

/** One line for each block. A text without blocks counts as plain and stays as it is. */
export function noteHtmlToPlainText(html: string): string {
  const blocks = html.replaceAll(INLINE_TAG, '')
  if (!HAS_BLOCK_TAG.test(blocks)) return blocks
  const lines = blocks
    .replaceAll(ORDERED_LIST, numberItems)
    .replaceAll(ITEM_START, '\n- ')
    .replaceAll(BLOCK_TAG, '\n')
  return noteDisplayText(lines, true)
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
    .join('\n')
}

function numberItems(list: string) {
  let number = 0
  return list.replaceAll(ITEM_START, () => {
    number += 1
    return `\n${number}. `
  })
}

export const noteDisplayText = (text: string, isHtml: boolean) =>
  isHtml ? (parseHtml(text).textContent ?? '') : text

// Personal notes are typed as plain text during a session and as rich text after it, which always has blocks.

export const personalNotesToText = (notes: string) =>
  HAS_BLOCK_TAG.test(notes) ? noteHtmlToPlainText(notes) : notes

export const personalNotesToHtml = (notes: string) =>
  HAS_BLOCK_TAG.test(notes)
    ? notes
    : notes
        .split('\n')
        .map((line) => `<p>${escapeHtml(line)}</p>`)
        .join('')
