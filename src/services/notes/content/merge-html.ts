import type { LineRules } from '@/services/autosave/records'
import { flattenHtml } from '@/utils/markup/flatten-html'
import { linesOfHtml } from '@/utils/markup/html-lines'
import { mergeLines, type Merged } from '@/utils/texts/merge-lines'
import { parseHtml } from '@/utils/markup/parse-html'
import { personalNotesToHtml, personalNotesToText } from './plain-text'

/** What a line says. The editor writes the same line in HTML of its own. */
type Line = [says: string, html: string]

/** Stands before each list, as a line that says nothing: the numbers begin anew there, whatever becomes of the items. */
const LIST_BEGINS: Line = ['', '<!--list-->']
/** Around each item, so that none but these become one list again. */
const ITEM_EDGE = '<!--item-->'

/** Formatted texts that both go on from `before`, as one: a paragraph, a heading or an item of a list is a line. */
export function mergeHtml(before: string, mine: string, theirs: string): Merged<string> {
  const [old, here, there] = [linesOf(before), linesOf(mine), linesOf(theirs)]
  const [oldHtml, html] = [new Map(old), new Map([...there, ...here])]
  const { text, isDisputed } = mergeLines(old.map(says), here.map(says), there.map(says), (...lines) => {
    const [was = '', own = '', other = ''] = lines.map((line, at) => (at ? html : oldHtml).get(line))
    const merged = mergeItems(was, own, other)
    if (!merged) return undefined
    const [line, itemHtml] = merged.text
    html.set(line, itemHtml)
    return { text: line, isDisputed: merged.isDisputed }
  })
  for (const [line, theirHtml] of there) {
    const looks = looksOf(html.get(line))
    if (looks === looksOf(oldHtml.get(line)) && looks !== looksOf(theirHtml)) html.set(line, theirHtml)
  }
  return { text: written(text, html), isDisputed }
}

/** Items that hold lists have lines of their own. */
function mergeItems(before: string, mine: string, theirs: string): Merged<Line> | undefined {
  const items = [before, mine, theirs].map((html) => parseHtml(html).querySelector('li'))
  const [old, own, other] = items
  if (!old || !own || !other || !items.some((item) => item?.querySelector('ol, ul'))) return undefined
  const { text, isDisputed } = mergeHtml(old.innerHTML, own.innerHTML, other.innerHTML)
  own.innerHTML = text
  return own.parentElement ? { text: itemLine(own.parentElement, own), isDisputed } : undefined
}

/** Notes that were typed as plain text, for a place where they may have been formatted since. */
export function withFormatOf(stored: string, text: string) {
  if (personalNotesToText(stored) === stored) return text
  const lines = linesOf(personalNotesToHtml(text))
  return written(lines.map(says), new Map([...lines, ...linesOf(stored)]))
}

const written = (lines: readonly string[], html: ReadonlyMap<string, string>) =>
  lines
    .map((line) => html.get(line))
    .join('')
    .replaceAll(/<\/(ol|ul)><!--item--><!--item--><\1(?:\s[^>]*)?>/g, '')
    .replaceAll(/<!--(?:item|list)-->/g, '')

/** For joining what is stored with what is typed. */
export const HTML_LINES: LineRules = { linesOf: (html) => linesOf(html).map(says), merge: mergeHtml }

/** The editor puts paragraphs into the items of lists. */
const looksOf = (html?: string) => html?.replaceAll(/<\/?p>/g, '')

const says = ([text]: Line) => text

/** In a box, words that stand in no block get a paragraph. */
const linesOf = (html: string): Line[] =>
  [...parseHtml(flattenHtml(`<div>${html}</div>`)).children].flatMap((block) =>
    block.matches('ol, ul') ? [LIST_BEGINS, ...itemsOf(block)] : [lineOf(block, block.outerHTML)],
  )

const lineOf = ({ localName }: Element, html: string): Line => [`${localName} ${linesOfHtml(html)}`, html]

/** Each in a list of its own. */
const itemsOf = (list: Element): Line[] => [...list.children].map((item) => itemLine(list, item))

function itemLine(list: Element, item: Element): Line {
  const [begin = ''] = /^<[^>]*>/.exec(list.outerHTML) ?? []
  return lineOf(list, `${ITEM_EDGE}${begin}${item.outerHTML}</${list.localName}>${ITEM_EDGE}`)
}
