import bold from '@expo-google-fonts/inter/700Bold/Inter_700Bold.ttf?url'
import italic from '@expo-google-fonts/inter/400Regular_Italic/Inter_400Regular_Italic.ttf?url'
import regular from '@expo-google-fonts/inter/400Regular/Inter_400Regular.ttf?url'
import { Font } from '@react-pdf/renderer'
import { parseHtml } from '@/utils/markup/parse-html'
import { FALLBACK_FONTS } from './fallback-fonts'
import { keepPlaces, type FontFile } from './placed-letters'
import './draw-letters'

/** Draws a box for each letter that no font has. The writer itself would print another letter. */
const BOXES = 'Boxes'

/**
 * The fonts that every PDF reader has lack signs that notes are full of: ≥, →, µ. Each letter is drawn with the first
 * font that has it, and only the letters that are drawn become part of the document.
 */
export const PDF_FONT = {
  TEXT: ['Inter', BOXES],
  BOLD: ['Inter Bold', BOXES],
  ITALIC: ['Inter Italic', BOXES],
  CODE: ['Courier', 'Inter', BOXES],
}

Font.register({ family: 'Inter', src: regular })
Font.register({ family: 'Inter Bold', src: bold })
Font.register({ family: 'Inter Italic', src: italic })
Font.register({ family: BOXES, src: regular })

const IDEOGRAPH = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u
const LONGEST_WORD = 30

// Names and drugs stay in one piece. Addresses and the like break where the line ends, without a hyphen.
Font.registerHyphenationCallback((word, byScript) => {
  if (IDEOGRAPH.test(word)) return byScript(word)
  if (word.length <= LONGEST_WORD) return [word]
  return Array.from(word, (string) => ({ string, hyphen: null }))
})

/** To be called before a document is written: fetches what its letters need. */
export async function fetchFontsFor(content: object): Promise<void> {
  const [main, boxes] = await Promise.all([
    load('Inter'),
    load(BOXES),
    load('Inter Bold'),
    load('Inter Italic'),
  ])
  boxes.hasGlyphForCodePoint = (code) => !/[\p{Cc}\p{Cf}\p{Z}]/u.test(String.fromCodePoint(code))
  const text = JSON.stringify(content)
  let missing = lettersWithout(main, [...new Set(text + parseHtml(text).textContent)])
  for (const [letters, src] of FALLBACK_FONTS) {
    if (!missing.some((letter) => letters.test(letter))) continue
    const font = await load(src)
    keepLineHeight(font, main)
    addFallback(src)
    missing = lettersWithout(font, missing)
  }
}

async function load(family: string) {
  if (!Font.getRegisteredFontFamilies().includes(family)) Font.register({ family, src: family })
  await Font.load({ fontFamily: family })
  const { data } = Font.getFont({ fontFamily: family })
  if (!data) throw new Error(`The font ${family} has no letters`)
  keepPlaces(data)
  return data
}

const lettersWithout = (font: FontFile, letters: readonly string[]) =>
  letters.filter((letter) => !font.hasGlyphForCodePoint(letter.codePointAt(0) ?? 0))

/** A font of taller letters would push its line into the next one. */
function keepLineHeight(font: FontFile, main: FontFile) {
  const scale = font.unitsPerEm / main.unitsPerEm
  for (const measure of ['ascent', 'descent', 'lineGap'] as const) {
    Object.defineProperty(font, measure, { value: main[measure] * scale, configurable: true })
  }
}

/** The font stays in the lists for later documents, too: a text takes from it only the letters that the others lack. */
function addFallback(family: string) {
  if (PDF_FONT.TEXT.includes(family)) return
  for (const families of Object.values(PDF_FONT)) families.splice(-1, 0, family)
}
