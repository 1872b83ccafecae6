/** White space to be put into a text at a place. */
export interface Gap {
  at: number
  space: string
}

interface Word {
  word: string
  /** Where it stands in its text, and how many letters stand before it. */
  at: number
  letter: number
  /** The white space before it. */
  space: string
}

/**
 * The gaps that a text lacks and another one has that holds the same words. Either may also hold some that the other
 * leaves out: signs of lists, or what only a screen reader reads.
 */
export function missingGaps(text: string, other: string): Gap[] {
  const others = wordsOf(other)
  const byLetter = new Map(others.map(({ letter }, index) => [letter, index]))
  const sameLetters = findSameLetters(lettersOf(text), lettersOf(other))

  /** What a word is in the other text: "33.5" may be "3" and "3.5". None in doubt, or a figure would fall apart. */
  function partsOf({ word, letter }: Word): Word[] {
    const starts = new Set(word.split('').map((_, index) => (sameLetters.get(letter + index) ?? -1) - index))
    for (const start of starts) {
      const parts = wordsThatMake(word, others, byLetter.get(start))
      if (parts.length > 0) return parts
    }
    return []
  }

  /** Around what is a word in the other text, where either has more: words for a screen reader, or a picture's name. */
  function gapsWithin({ word, at, letter }: Word): Gap[] {
    const spaces = new Map<number, string>()
    for (let index = 0; index < word.length; index += 1) {
      const same = sameLetters.get(letter + index) ?? -1
      const part = others[byLetter.get(same) ?? -1]
      const isWhole = part?.word
        .split('')
        .every((_, next) => sameLetters.get(letter + index + next) === same + next)
      if (!part || !isWhole) continue
      spaces.set(index, part.space || ' ')
      spaces.set(index + part.word.length, ' ')
    }
    return [...spaces]
      .filter(([index]) => index > 0 && index < word.length)
      .map(([index, space]) => ({ at: at + index, space }))
  }

  const gaps: Gap[] = []
  for (const word of wordsOf(text)) {
    const parts = partsOf(word)
    if (parts.length === 0) gaps.push(...gapsWithin(word))
    let { at } = word
    for (const part of parts) {
      if (at > word.at) gaps.push({ at, space: part.space })
      at += part.word.length
    }
  }
  return gaps
}

export const lettersOf = (text: string) => text.replaceAll(/\s+/g, '')

function wordsOf(text: string): Word[] {
  let letter = 0
  return [...text.matchAll(/(\s*)(\S+)/g)].map(({ index, 1: space = '', 2: word = '' }) => {
    const before = letter
    letter += word.length
    return { word, at: index + space.length, letter: before, space }
  })
}

/** The words from `first` on that make the word when they are written without gaps. */
function wordsThatMake(word: string, others: readonly Word[], first = others.length): Word[] {
  let made = 0
  for (let next = first; next < others.length; next += 1) {
    const part = others[next]?.word ?? ''
    if (!word.startsWith(part, made)) return []
    made += part.length
    if (made === word.length) return others.slice(first, next + 1)
  }
  return []
}

/** For each letter of a text where the same stands in the other. */
export function findSameLetters(own: string, other: string): Map<number, number> {
  const same = new Map<number, number>()
  let [at, atOther] = [0, 0]
  while (at < own.length && atOther < other.length) {
    if (own[at] === other[atOther]) {
      same.set(at, atOther)
      at += 1
      atOther += 1
    } else {
      const skipped = toNextAlike(own.slice(at), other.slice(atOther))
      at += skipped.own
      atOther += skipped.other
    }
  }
  return same
}

/** Fewer letters are the same by chance, and short values stand between signs of lists. */
const ALIKE_LETTERS = 4
/** Values repeat: a text goes on at the nearest place that is alike, not some rows below. */
const NEAR = 40
const MOST_TRIES = 200

const startAt = (text: string, at: number) => text.slice(at, at + ALIKE_LETTERS)

/** How much of two texts is to be left out until they go on alike. */
function toNextAlike(own: string, other: string): { own: number; other: number } {
  for (let both = 1; both <= NEAR; both += 1) {
    for (let skipped = 0; skipped <= both; skipped += 1) {
      const alike = startAt(own, skipped)
      if (alike && alike === startAt(other, both - skipped)) return { own: skipped, other: both - skipped }
    }
  }
  for (let skipped = 0; skipped < MOST_TRIES; skipped += 1) {
    const inOther = other.indexOf(startAt(own, skipped))
    const inOwn = own.indexOf(startAt(other, skipped))
    if (inOther >= 0 && (inOwn < 0 || inOther <= inOwn)) return { own: skipped, other: inOther }
    if (inOwn >= 0) return { own: inOwn, other: skipped }
  }
  return { own: own.length, other: other.length }
}
