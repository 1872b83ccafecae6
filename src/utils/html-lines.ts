import { flattenHtml } from './flatten-html'
import { writeListSigns } from './list-signs'
import { parseHtml } from './parse-html'
import { TAB_IN_HTML } from './tab-in-html'

const LINES = 'h1, h2, h3, li, ol, p, ul'

/** Without their looks, "10⁹" would be 109, and a dose that was struck out would count again. */
export const withSignsForLooks = (html: string) =>
  html.replaceAll(/<sup>(?=\s*[+−-]?\d)/gi, '$&^').replaceAll(/<\/?(?:del|s|strike)>/gi, '~~')

/** Formatted text as plain text, with one line for each block. */
export function linesOfHtml(html: string): string {
  const body = parseHtml(withSignsForLooks(flattenHtml(html)).replaceAll(/[ \t\r\n\f]+/g, ' '))
  writeListSigns(body)
  for (const lineBreak of body.querySelectorAll('br')) lineBreak.replaceWith('\n')
  for (const line of body.querySelectorAll(LINES)) {
    line.before('\n')
    line.after('\n')
  }
  return (body.textContent ?? '')
    .split('\n')
    .map((line) => line.trim().replaceAll(/ {2,}/g, ' '))
    .filter(Boolean)
    .join('\n')
    .replaceAll(TAB_IN_HTML, '\t')
}
