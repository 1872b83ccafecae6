import PDFDocument from 'pdfkit'
import { NOWHERE, type FontFile, type Letter, type PlacedLetter, type Position } from './placed-letters'

interface DocumentFont {
  id: string
  font: FontFile
  /** The letters that become part of the document. The fonts that every PDF reader has need none. */
  subset?: { includeGlyph: (id: number) => number }
  widths: Partial<Record<number, number>>
  /** What each of these letters says to whoever copies it. */
  unicode: Partial<Record<number, number[]>>
  ref: () => unknown
}

interface OpenDocument {
  _font: DocumentFont
  _fontSize: number
  page: { height: number; fonts: Record<string, unknown> }
  save: () => void
  restore: () => void
  transform: (...matrix: number[]) => void
  addContent: (command: string) => void
}

// The writer asks whether the document draws its letters itself.
Object.defineProperty(PDFDocument.prototype, 'glyphs', {
  get(this: OpenDocument) {
    const { _font: font } = this
    return font.subset && drawLetters
  },
})

/** Hyphens are the writer's own. */
type DrawnLetter = Letter & Partial<PlacedLetter>

/** One run of text, in the order in which it stands on the paper. */
function drawLetters(
  this: OpenDocument,
  letters: DrawnLetter[],
  positions: Position[],
  x: number,
  y: number,
) {
  const { _font: font, _fontSize: size, page } = this
  const scale = size / font.font.unitsPerEm
  const signs = letters.map((letter) => addToDocument(font, letter))
  let row: string[] = []
  const write = (...commands: string[]) => {
    if (row.length > 0) this.addContent(`[${row.join(' ')}] TJ`)
    row = []
    for (const command of commands) this.addContent(command)
  }

  this.save()
  this.transform(1, 0, 0, -1, 0, page.height)
  page.fonts[font.id] ??= font.ref()
  write('BT', `/${font.id} ${round(size)} Tf`, `1 0 0 1 ${round(x)} ${round(page.height - y)} Tm`)
  let place = x
  let pen = x
  let height = 0
  let wordEnd = -1
  for (const [index, letter] of letters.entries()) {
    const { word, place: { xOffset, yOffset } = NOWHERE } = letter
    const { xAdvance, yOffset: rise } = positions[index] ?? NOWHERE
    if (word && index > wordEnd && letters[index + word.length - 1]?.word === word) {
      const end = index + word.length
      // Copied from the document, 10⁹ would be 109.
      const text = rise > 0 && /^[+−-]?\d/.test(word.text) ? `^${word.text}` : word.text
      const read = signs.slice(index, end).flatMap((sign) => font.unicode[sign] ?? [])
      if (/\p{M}/u.test(text) || String.fromCodePoint(...read) !== text) {
        write(`/Span <</ActualText <${hexOf(`\uFEFF${text}`)}>>> BDC`)
        wordEnd = end - 1
      }
    }
    const newHeight = round((rise + yOffset) * scale)
    if (newHeight !== height) write(`${newHeight} Ts`)
    height = newHeight
    const gap = Math.round(((pen - place - xOffset * scale) * 1_000) / size)
    if (gap) row.push(String(gap))
    row.push(`<${hexOf(String.fromCharCode(signs[index] ?? 0))}>`)
    pen += letter.advanceWidth * scale - (gap * size) / 1_000
    place += xAdvance
    if (index === wordEnd) write('EMC')
  }
  write('0 Ts', 'ET')
  this.restore()
}

/** Gives its number there. */
function addToDocument(font: DocumentFont, letter: DrawnLetter): number {
  const sign = font.subset?.includeGlyph(letter.id) ?? 0
  font.widths[sign] ??= (letter.advanceWidth * 1_000) / font.font.unitsPerEm
  font.unicode[sign] ??= asOneLetter(letter.typed ?? letter.codePoints)
  return sign
}

const LAM_WITH_ALEF = ['\uFEF5', '\uFEF7', '\uFEF9', '\uFEFB']

/** Readers turn Arabic letters round one by one: "no fever" would be copied as "the fever". */
function asOneLetter(typed: number[]): number[] {
  const text = String.fromCodePoint(...typed)
  const both = LAM_WITH_ALEF.find((letter) => letter.normalize('NFKC') === text)
  return both ? [both.charCodeAt(0)] : typed
}

const hexOf = (text: string) =>
  Array.from({ length: text.length }, (_, index) =>
    text.charCodeAt(index).toString(16).padStart(4, '0'),
  ).join('')

const round = (points: number) => Math.round(points * 1_000) / 1_000
