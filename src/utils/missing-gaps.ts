/** White space to be put into a text at a place, instead of the blank that may stand there. */
export interface Gap {
  at: number
  space: string
  replaces: '' | ' '
}

/**
 * The gaps that a text lacks and another one has that holds the same words. Either may also hold some that the other
 * leaves out: signs of lists, or what only a screen reader reads.
 */
export function missingGaps(text: string, other: string): Gap[] {
  const lacksColumns = COLUMNS.test(other) && !COLUMNS.test(text)
  const [own, others] = [lettersOf(text), lettersOf(other)]
  const gaps: Gap[] = []
  let [at, atOther] = [0, 0]
  let goesOn = false
  while (at < own.letters.length && atOther < others.letters.length) {
    if (own.letters[at] !== others.letters[atOther]) {
      const skipped = toNextAlike(own.letters.slice(at), others.letters.slice(atOther))
      at += skipped.own
      atOther += skipped.other
      goesOn &&= skipped.own === 0
      continue
    }
    const [place = 0, before = '', space = ''] = [own.places[at], own.spaces[at], others.spaces[atOther]]
    const column = lacksColumns ? WIDE.exec(space)?.[0] : undefined
    if (goesOn && space && !before) gaps.push({ at: place, space, replaces: '' })
    else if (column) {
      const replaces = before.endsWith(' ') ? ' ' : ''
      gaps.push({ at: place - replaces.length, space: column, replaces })
    }
    at += 1
    atOther += 1
    goesOn = true
  }
  return gaps
}

const COLUMNS = /[\p{L}\p{N}]{2}[ \u00A0\u2002]{3,}\S/u
const WIDE = /[ \u00A0]{3,}$/

/** A text without its white space; for each letter, where it stood and the white space before it. */
function lettersOf(text: string) {
  const places: number[] = []
  const spaces: string[] = []
  for (const { index, 1: space = '', 2: word = '' } of text.matchAll(/(\s*)(\S+)/g)) {
    for (let letter = 0; letter < word.length; letter += 1) {
      places.push(index + space.length + letter)
      spaces.push(letter === 0 ? space : '')
    }
  }
  return { letters: text.replaceAll(/\s+/g, ''), places, spaces }
}

/** Fewer letters are the same by chance, and short values stand between signs of lists. */
const ALIKE_LETTERS = 4
const MOST_TRIES = 200

/** How much of two texts is to be left out until they go on alike. */
function toNextAlike(own: string, other: string): { own: number; other: number } {
  for (let skipped = 0; skipped < MOST_TRIES; skipped += 1) {
    const inOther = other.indexOf(own.slice(skipped, skipped + ALIKE_LETTERS))
    const inOwn = own.indexOf(other.slice(skipped, skipped + ALIKE_LETTERS))
    if (inOther >= 0 && (inOwn < 0 || inOther <= inOwn)) return { own: skipped, other: inOther }
    if (inOwn >= 0) return { own: inOwn, other: skipped }
  }
  return { own: own.length, other: other.length }
}
