import { codePoint } from 'dingbat-to-unicode'
import { all, make, valueOf } from './xml'

/** Fonts with signs in the place of letters. Without the font, "500 µg" in Symbol would read "500 mg". */
export function writeSymbols(xml: Document): void {
  for (const symbol of all(xml, 'r > sym')) {
    const code = parseInt(valueOf(symbol, 'char') ?? '', 16)
    const sign = signOf(valueOf(symbol, 'font'), code)
    if (sign) symbol.replaceWith(make(xml, 't', {}, sign))
  }
  for (const fonts of all(xml, 'r > rPr > rFonts')) {
    const font = valueOf(fonts, 'ascii')
    if (!isSymbolFont(font)) continue
    for (const text of all(fonts.closest('r') ?? xml, ':scope > t')) {
      text.textContent = writeInSigns(text.textContent, font)
    }
    fonts.remove()
  }
}

const isSymbolFont = (font: string | undefined) => signOf(font, 0x61) !== undefined

export const writeInSigns = (text: string, font: string | undefined) =>
  Array.from(text, (letter) => signOf(font, letter.codePointAt(0) ?? 0) ?? letter).join('')

/** Few devices have the exact signs, and an empty box in the place of a tick would say the opposite. */
const COMMON_SIGNS: Record<string, string> = {
  '🗹': '☑',
  '🗷': '☒',
  '🗵': '☒',
  '⮽': '☒',
  '🗶': '✗',
  '🗴': '✗',
  '🗸': '✓',
  '🞎': '☐',
  '🞏': '☐',
  '🞐': '☐',
  '🗆': '☐',
  '🡨': '←',
  '🡩': '↑',
  '🡪': '→',
  '🡫': '↓',
}

/** Symbols stand where letters do, or at the same place in the private area. */
function signOf(font: string | undefined, code: number): string | undefined {
  const isPrivate = code >= 0xf000 && code <= 0xf0ff
  const sign = font && (isPrivate || code < 0x80) ? codePoint(font, code & 0xff)?.string : undefined
  return sign && (COMMON_SIGNS[sign] ?? sign)
}
