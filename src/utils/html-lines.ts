import { flattenHtml } from './flatten-html'
import { writeListSigns } from './list-signs'
import { parseHtml } from './parse-html'
import { blanksAsTyped } from './white-space'

/** What begins and ends a line, once a text is flat. */
export const LINES = 'h1, h2, h3, li, ol, p, ul'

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
  const lines = (body.textContent ?? '')
    .split('\n')
    // What is indented by a column belongs to the next one.
    .map((line) => line.replaceAll(/ {2,}/g, ' ').replaceAll(/^[ \u00A0]+|\s+$/g, ''))
    .filter(Boolean)
  return blanksAsTyped(lines.join('\n'))
}
