import { findSameLetters, lettersOf } from './missing-gaps'
import { parseHtml } from './parse-html'

/** Stands where the styles leave a gap. */
const GAP = '\uFFFC'

/**
 * Plain text with the gaps that only the styles of its HTML make. "3" with a margin before "3.5" is copied as "33.5" in
 * both.
 */
export function withStyledGaps(html: string, text: string): string {
  if (!/margin|float|absolute|inline-block/i.test(html)) return text
  const body = parseHtml(html)
  for (const element of body.querySelectorAll<HTMLElement>('[style]')) {
    if (isApart(element.style)) element.replaceWith(GAP, element, GAP)
    else if (isWide(element.style.marginLeft)) element.before(GAP)
    else if (isWide(element.style.marginRight)) element.after(GAP)
  }
  const pieces = lettersOf(body.textContent ?? '').split(GAP)
  const same = findSameLetters(pieces.join(''), lettersOf(text))
  const places = [...text.matchAll(/\S/g)].map(({ index }) => index)

  let [letter, written, result] = [0, 0, '']
  for (const piece of pieces) {
    const [before = -1, after = -1] = [same.get(letter - 1), same.get(letter)]
    const place = places[after] ?? 0
    if (place > written && after === before + 1 && places[before] === place - 1) {
      result += `${text.slice(written, place)} `
      written = place
    }
    letter += piece.length
  }
  return result + text.slice(written)
}

const isWide = (length: string) => /^[^-]*[1-9]/.test(length)

const isApart = ({ cssFloat, display, marginLeft, marginRight, position, width }: CSSStyleDeclaration) =>
  /left|right/.test(cssFloat) ||
  position === 'absolute' ||
  (display === 'inline-block' && isWide(width)) ||
  (isWide(marginLeft) && isWide(marginRight))
