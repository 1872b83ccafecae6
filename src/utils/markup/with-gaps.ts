import { flattenHtml } from './flatten-html'
import { LINES } from './html-lines'
import { missingGaps } from './missing-gaps'
import { parseHtml } from './parse-html'
import { withShownValues } from './shown-values'
import { textsIn } from './texts-in'
import { keepColumns, keepWhiteSpace } from './white-space'

interface Place {
  text: Text
  offset: number
}

/** HTML with the gaps that only the plain text of the same words has. */
export function withGaps(html: string, plainText: string): string {
  const shown = withTypedLines(withShownValues(html, plainText), plainText)
  const body = parseHtml(flattenHtml(shown))
  const letters = lettersIn(body)
  const gaps = missingGaps(letters.map(({ letter }) => letter).join(''), plainText)
  // From the last, so that the places before it stay right.
  for (const gap of gaps.toReversed()) {
    const place = letters[gap.at]?.place
    // A layout parts elements. Within one, "3.5" is no "3." of a list before "5".
    if (place?.offset === 0) putGap(place.text, gap.space)
    // But LibreOffice writes "1.25 mg" for the heading 1.2, "5 mg".
    else if (place?.text.parentElement?.closest('h1, h2, h3'))
      putGap(place.text.splitText(place.offset), gap.space)
  }
  return gaps.length > 0 ? body.innerHTML : shown
}

/**
 * A note that its page shows as it was typed has the same lines and columns in both. Only a style says so, which not
 * every browser copies.
 */
function withTypedLines(html: string, plainText: string): string {
  const body = parseHtml(html)
  return keepTypedLines(body, plainText) ? body.innerHTML : html
}

/** Line breaks beside these only order the HTML. */
const OWN_LINES = 'br, dd, div, dt, h1, h2, h3, h4, h5, h6, li, p, td, th'

const HAS_LINES = /[\n\t]| {3}/
/** LibreOffice wraps the lines of its HTML. */
const unwrap = (text: string) => text.replaceAll(/\s*\n\s*/g, ' ')

function keepTypedLines(element: Element, plainText: string): boolean {
  const text = element.textContent?.trim() ?? ''
  if (!HAS_LINES.test(text)) return false
  const isWrapped = !text.includes('\n') || !plainText.includes(text)
  const typed = isWrapped ? unwrap(text) : text
  if (element.querySelector(OWN_LINES) || !plainText.includes(typed) || !HAS_LINES.test(typed))
    return [...element.children].filter((child) => keepTypedLines(child, plainText)).length > 0
  for (const each of textsIn(element)) {
    if (isWrapped) each.data = unwrap(each.data)
    keepWhiteSpace(each)
  }
  return true
}

const LINE_ENDS = `br, ${LINES}`

/** As they are shown: one blank for many, and line breaks, which have no place of their own. */
function lettersIn(node: Node): { letter: string; place?: Place }[] {
  if (node instanceof Text) {
    node.data = node.data.replaceAll(/[ \t\r\n\f]+/g, ' ')
    return node.data.split('').map((letter, offset) => ({ letter, place: { text: node, offset } }))
  }
  const letters = [...node.childNodes].flatMap(lettersIn)
  const isLine = node instanceof Element && node.matches(LINE_ENDS)
  return isLine ? [{ letter: '\n' }, ...letters, { letter: '\n' }] : letters
}

function putGap(text: Text, space: string) {
  const next = allThatBeginsAt(text)
  const lines = space.split('\n')
  if (lines.length > 1) next.before(text.ownerDocument.createElement('br'))
  next.before(keepColumns(lines.at(-1) ?? ''))
}

/** A line through a dose is no longer than the dose: the gap stands before it. */
function allThatBeginsAt(node: Element | Text): Element | Text {
  const { parentElement: outer, previousSibling } = node
  return previousSibling || !outer || outer.matches(`body, ${LINE_ENDS}`) ? node : allThatBeginsAt(outer)
}
