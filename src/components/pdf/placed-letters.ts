import type { Font } from '@react-pdf/renderer'

// The writer of PDFs draws accents, dots and vowel signs beside their letters: it forgets where the font puts them. And
// whoever copies from a document gets the letters of many scripts in the order in which they are drawn. So each letter
// keeps its place and its word until it is drawn.

export type FontFile = NonNullable<ReturnType<typeof Font.getFont>['data']>
type Run = ReturnType<FontFile['layout']>
export type Letter = Run['glyphs'][number]
export type Position = Run['positions'][number]

interface Word {
  text: string
  /** In letters as they are drawn. */
  length: number
}

export interface PlacedLetter extends Letter {
  place: Position
  /** `codePoints` is what the writer counts. */
  typed: number[]
  /** Without one, readers take the letters as they stand. */
  word?: Word
}

export const NOWHERE: Position = { xAdvance: 0, yAdvance: 0, xOffset: 0, yOffset: 0 }

const LEFTWARD = /[\p{Script=Arabic}\p{Script=Hebrew}]/u
/** Thai and Lao: the small circle stands below the sign of the tone. */
const TONE_BEFORE_CIRCLE = /([\u0E48-\u0E4B\u0EC8-\u0ECB]+)([\u0E4D\u0ECD])/g

export function keepPlaces(font: FontFile): void {
  if (Object.hasOwn(font, 'layout')) return
  const layOut = font.layout.bind(font)
  font.layout = (text: string, features?: string | string[] | Record<string, boolean | number>) => {
    if (typeof features === 'string') return layOut(text, features)
    const isLeftward = LEFTWARD.test(text)
    const ordered = text.replaceAll(TONE_BEFORE_CIRCLE, '$2$1')
    const run = layOut(ordered, features, null, null, isLeftward ? 'rtl' : 'ltr')
    if (isLeftward) {
      // The writer does this itself.
      run.glyphs.reverse()
      run.positions.reverse()
    }
    const letters = run.glyphs.map((letter, index): PlacedLetter => {
      const own: Letter = Object.create(letter)
      const place = run.positions[index] ?? NOWHERE
      return Object.assign(own, { place, typed: letter.codePoints, codePoints: letter.codePoints })
    })
    keepWords(letters, text, isLeftward)
    run.glyphs = letters
    return run
  }
}

function keepWords(letters: PlacedLetter[], line: string, isLeftward: boolean) {
  const drawn: PlacedLetter[][] = [[]]
  for (const letter of letters) {
    // Signs without a width are drawn as blanks.
    const isGap = letter.place.xAdvance > 0 && /^\s/.test(String.fromCodePoint(...letter.typed))
    if (isGap) drawn.push([])
    else drawn.at(-1)?.push(letter)
  }
  const words = line.split(/\s/)
  if (words.length !== drawn.length) return
  for (const [index, own] of drawn.entries()) {
    const text = words[index] ?? ''
    countOnce(own, text)
    // The writer has taken some letters apart.
    const word = { text: text.normalize(), length: own.length }
    // Readers turn these round by themselves.
    if (!isLeftward) for (const letter of own) letter.word = word
  }
}

/** Some vowels are typed once and drawn on both sides of their letter. Counted twice, they would push out the last one. */
function countOnce(letters: PlacedLetter[], word: string) {
  const left = Array.from(word, (letter) => letter.codePointAt(0))
  let surplus = letters.flatMap(({ typed }) => typed).length - left.length
  for (const letter of letters) {
    for (const code of letter.typed) {
      const place = left.indexOf(code)
      if (place !== -1) left.splice(place, 1)
      else if (surplus-- > 0) letter.codePoints = letter.codePoints.slice(1)
    }
  }
}
