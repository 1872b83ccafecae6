import { normalizeForSearch, UNUSUAL } from '@/utils/texts/search-text'

// Matches are places in the text as it was written, where a letter with its accent may take more units than the plain
// letter that was searched for.

interface SearchableText {
  normalized: string
  /**
   * Where the character of each unit of the normalized text begins, and last the end of the text. Signs that only change
   * the letter before them have no unit and so belong to it. None for a text whose units all stay in their place.
   */
  starts?: readonly number[]
}

export function indexForSearch(text: string): SearchableText {
  const normalized = normalizeForSearch(text)
  const isInPlace = (text.match(UNUSUAL) ?? []).every(
    (sign) => normalizeForSearch(sign).length === sign.length,
  )
  return isInPlace ? { normalized } : { normalized, starts: startsOf(text) }
}

function startsOf(text: string) {
  const starts: number[] = []
  let position = 0
  for (const character of text) {
    for (let unit = 0; unit < normalizeForSearch(character).length; unit += 1) starts.push(position)
    position += character.length
  }
  starts.push(position)
  return starts
}

/** From the first unit of a text to the one before `end`. */
export interface TextMatch {
  start: number
  end: number
}

/** A match ends with a whole character, though only a part of its units may have been searched for. */
function endOfCharacter(starts: readonly number[], next: number) {
  let end = next
  while (starts[end] === starts[next - 1]) end += 1
  return end
}

export function findMatches({ normalized, starts }: SearchableText, query: string) {
  const matches: TextMatch[] = []
  let found = normalized.indexOf(query)
  while (found !== -1) {
    const next = starts ? endOfCharacter(starts, found + query.length) : found + query.length
    matches.push({ start: starts?.[found] ?? found, end: starts?.[next] ?? next })
    found = normalized.indexOf(query, next)
  }
  return matches
}

/** The place of a match that is counted over the whole transcript. */
export function locateMatch(matchesByEntry: readonly (readonly TextMatch[])[], matchIndex: number) {
  let rest = matchIndex
  const entry = matchesByEntry.findIndex((matches) => {
    if (rest < matches.length) return true
    rest -= matches.length
    return false
  })
  const match = matchesByEntry[entry]?.[rest]
  return match && { entry, match }
}
