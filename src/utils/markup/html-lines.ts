import { flattenHtml } from './flatten-html'
import { writeListSigns } from './list-signs'
import { parseHtml } from './parse-html'
import { textsIn } from './texts-in'
import { blanksAsTyped } from './white-space'

/** What begins and ends a line, once a text is flat. */
export const LINES = 'h1, h2, h3, li, ol, p, ul'

const STRUCK = 'del, s, strike'

/** Without their looks, "10⁹" would be 109, and a dose that was struck out would count again. */
export function withSignsForLooks(html: string): string {
  if (!/<(?:del|s|strike|sup)[\s>]/i.test(html)) return html
  const body = parseHtml(html)
  for (const raised of body.querySelectorAll('sup')) {
    if (/^\s*[+−-]?\d/.test(raised.textContent ?? '')) raised.prepend('^')
  }
  for (const run of struckRuns(body)) {
    // With a blank inside, the signs would strike nothing out.
    const [first, last] = [run[0], run.at(-1)]
    if (first) first.data = first.data.replace(/^\s*/, '$&~~')
    if (last) last.data = last.data.replace(/\s*$/, '~~$&')
  }
  return body.innerHTML
}

/** Programs strike out each word by itself, or whole paragraphs. */
function struckRuns(body: Element): Text[][] {
  const runs: Text[][] = []
  let [line, wasStruck]: [Element | null | undefined, boolean] = [null, false]
  for (const text of textsIn(body)) {
    if (!text.data.trim()) continue
    const isStruck = Boolean(text.parentElement?.closest(STRUCK))
    const ownLine = text.parentElement?.closest(LINES)
    if (isStruck && wasStruck && ownLine === line) runs.at(-1)?.push(text)
    else if (isStruck) runs.push([text])
    line = ownLine
    wasStruck = isStruck
  }
  return runs
}

/** Formatted text as plain text, with one line for each block. */
export function linesOfHtml(html: string): string {
  const body = parseHtml(withSignsForLooks(flattenHtml(html)).replaceAll(/[ \t\r\n\f]+/g, ' '))
  writeListSigns(body)
  for (const lineBreak of body.querySelectorAll('br')) lineBreak.replaceWith('\n')
  for (const line of body.querySelectorAll(LINES)) {
    line.before('\n')
    line.after('\n')
  }
  const lines = (body.textContent ?? '')
    .split('\n')
    // What is indented by a column belongs to the next one.
    .map((line) => line.replaceAll(/ {2,}/g, ' ').replaceAll(/^[ \u00A0]+|\s+$/g, ''))
    .filter(Boolean)
  return blanksAsTyped(lines.join('\n'))
}
