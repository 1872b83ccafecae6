import { flattenHtml } from './flatten-html'
import { LINES } from './html-lines'
import { missingGaps, type Gap } from './missing-gaps'
import { parseHtml } from './parse-html'
import { withShownValues } from './shown-values'
import { keepColumns } from './white-space'

interface Place {
  text: Text
  offset: number
}

/** HTML with the gaps that only the plain text of the same words has. */
export function withGaps(html: string, plainText: string): string {
  const shown = withShownValues(html, plainText)
  const body = parseHtml(flattenHtml(shown))
  const letters = lettersIn(body)
  const gaps = missingGaps(letters.map(({ letter }) => letter).join(''), plainText)
  // From the last, so that the places before it stay right.
  for (const gap of gaps.toReversed()) {
    const place = letters[gap.at]?.place
    // A layout parts elements. Within one, "3.5" is no "3." of a list before "5".
    if (place && (gap.replaces || place.offset === 0)) putGap(place, gap)
  }
  return gaps.length > 0 ? body.innerHTML : shown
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

function putGap({ text, offset }: Place, { space, replaces }: Gap) {
  text.deleteData(offset, replaces.length)
  const next = allThatBeginsAt(offset > 0 ? text.splitText(offset) : text)
  const lines = space.split('\n')
  if (lines.length > 1) next.before(text.ownerDocument.createElement('br'))
  next.before(keepColumns(lines.at(-1) ?? ''))
}

/** A line through a dose is no longer than the dose: the gap stands before it. */
function allThatBeginsAt(node: Element | Text): Element | Text {
  const { parentElement: outer, previousSibling } = node
  return previousSibling || !outer || outer.matches(`body, ${LINE_ENDS}`) ? node : allThatBeginsAt(outer)
}
