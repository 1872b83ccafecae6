import { textsIn } from './texts-in'

/** Each letter with the sign that its font draws for it. */
const SIGNS = {
  symbol:
    'AΑ BΒ CΧ DΔ EΕ FΦ GΓ HΗ IΙ Jϑ KΚ LΛ MΜ NΝ OΟ PΠ QΘ RΡ SΣ TΤ UΥ Vς WΩ XΞ YΨ ZΖ ' +
    'aα bβ cχ dδ eε fφ gγ hη iι jϕ kκ lλ mµ nν oο pπ qθ rρ sσ tτ uυ vϖ wω xξ yψ zζ ' +
    '-− @≅ \\∴ ^⊥ ~∼ ¢′ £≤ ¤⁄ ¥∞ «↔ ¬← \u00AD↑ ®→ ¯↓ ²″ ³≥ ´× µ∝ ·• ¸÷ ¹≠ º≡ »≈ ¼… ' +
    'Æ∅ Ç∩ È∪ Ñ∇ Ò® Ó© Ô™ Õ∏ Ö√ ×· Ø¬ Ù∧ Ú∨ Û⇔ Ü⇐ Ý⇑ Þ⇒ ß⇓ å∑',
  wingdings:
    'ß← à→ á↑ â↓ ã↖ ä↗ å↙ æ↘ ç← è→ é↑ ê↓ ë↖ ì↗ í↙ î↘ ï⇦ ð⇨ ñ⇧ ò⇩ ó⇔ û✗ ü✓ ý☒ þ☑ ¨☐ o☐ q❑ ' +
    'J☺ K😐 L☹ l● n■ v❖ §▪ Ø➢',
}
type FontOfSigns = keyof typeof SIGNS
const isFontOfSigns = (font: string): font is FontOfSigns => Object.hasOwn(SIGNS, font)

const signOf = (letter: string, font: FontOfSigns) =>
  SIGNS[font]
    .split(' ')
    .find((pair) => pair.startsWith(letter))
    ?.slice(letter.length) ?? letter

const FONT = /(?:^|[;\s])(?:(?:mso-symbol-)?font-family:\s*["']?([^"',;]+)|font:)/i
const FONTS = '[style*="font" i], font[face]'

/**
 * Word writes signs that were chosen from a font of signs as letters of that font: "µ" is an "m", and 50 µg would become
 * 50 mg. So does it with its own arrows: "5 → 10 mg" would be "5 à 10 mg".
 */
export function writeSymbols(body: Element) {
  const texts = textsIn(body).map((text) => ({ text, font: fontOf(text.parentElement) }))
  for (const { text, font } of texts) {
    if (!isFontOfSigns(font)) continue
    text.data = text.data.replaceAll(/\S/gu, (letter) => signOf(asLetter(letter), font))
  }
  for (const element of body.querySelectorAll<HTMLElement>(FONTS)) {
    if (!isFontOfSigns(ownFontOf(element) ?? '')) continue
    element.removeAttribute('face')
    element.style.fontFamily = ''
    // Without what only Word knows: the signs are not to be read twice.
    element.setAttribute('style', element.style.cssText)
  }
}

function fontOf(element: Element | null): string {
  return element ? (ownFontOf(element) ?? fontOf(element.parentElement)) : ''
}

function ownFontOf(element: Element): string | undefined {
  const style = FONT.exec(element.getAttribute('style') ?? '')
  const font = style ? (style[1] ?? '') : element.getAttribute('face')
  return font?.trim().toLowerCase()
}

/** Some programs put the letters of such fonts where no letters are. */
function asLetter(letter: string): string {
  const code = letter.codePointAt(0) ?? 0
  return code >= 0xf020 && code <= 0xf0ff ? String.fromCodePoint(code - 0xf000) : letter
}
