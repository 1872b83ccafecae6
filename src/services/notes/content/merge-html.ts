import { flattenHtml } from '@/utils/flatten-html'
import { linesOfHtml } from '@/utils/html-lines'
import { mergeLines, type Merged } from '@/utils/merge-lines'
import { parseHtml } from '@/utils/parse-html'

/** What a line says. The editor writes the same line in HTML of its own. */
type Line = [says: string, html: string]

/** Parts a list from one of its kind that stands, or may come to stand, directly before it: its numbers begin anew. */
const BEGINS_ANEW = '<!-- -->'

/** Formatted texts that both go on from `before`, as one: a paragraph, a heading or an item of a list is a line. */
export function mergeHtml(before: string, mine: string, theirs: string): Merged<string> {
  const [here, there] = [linesOf(mine), linesOf(theirs)]
  const html = new Map([...there, ...here])
  const { text, isDisputed } = mergeLines(linesOf(before).map(says), here.map(says), there.map(says))
  const joined = text
    .map((line) => html.get(line))
    .join('')
    .replaceAll(/<\/(ol|ul)><\1(?:\s[^>]*)?>/g, '')
  return { text: joined.replaceAll(BEGINS_ANEW, ''), isDisputed }
}

const says = ([text]: Line) => text

/** In a box, words that stand in no block get a paragraph. */
const linesOf = (html: string): Line[] =>
  [...parseHtml(flattenHtml(`<div>${html}</div>`)).children].flatMap((block) =>
    (block.matches('ol, ul') ? itemsOf(block) : [block.outerHTML]).map((line): Line => [
      `${block.localName} ${linesOfHtml(line)}`,
      line,
    ]),
  )

/** Each in a list of its own. */
function itemsOf(list: Element): string[] {
  const [begin = ''] = /^<[^>]*>/.exec(list.outerHTML) ?? []
  // "2005." stays, also when what stood between it and "1998." is deleted.
  const beginsAnew = list.hasAttribute('start') || list.previousElementSibling?.localName === list.localName
  return [...list.children].map(
    ({ outerHTML }, index) =>
      `${beginsAnew && index === 0 ? BEGINS_ANEW : ''}${begin}${outerHTML}</${list.localName}>`,
  )
}
