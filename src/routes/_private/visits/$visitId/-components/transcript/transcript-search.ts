// Words are found whatever their accents and capitals. Matches are marked in the text as it was written, where a
// letter with its accent may take more units than the plain letter that was searched for.

interface SearchableText {
  characters: readonly string[]
  normalized: string
  /** For each unit of the normalized text, the character that it came from. */
  origins: readonly number[]
  /** Signs that only change the letter before them have none. */
  normalizedLengths: readonly number[]
}

export const normalizeForSearch = (text: string) =>
  text
    .normalize('NFD')
    .replaceAll(/\p{Diacritic}/gu, '')
    .toLowerCase()

export function indexForSearch(text: string): SearchableText {
  const characters = Array.from(text)
  const parts = characters.map(normalizeForSearch)
  return {
    characters,
    normalized: parts.join(''),
    origins: parts.flatMap((part, index) => Array.from({ length: part.length }, () => index)),
    normalizedLengths: parts.map(({ length }) => length),
  }
}

export interface TextSegment {
  text: string
  /** Counts the matches of the whole transcript; null between them. */
  matchIndex: number | null
}

export function findMatches(index: SearchableText, query: string, firstMatchIndex: number) {
  const { characters, normalized, origins, normalizedLengths } = index
  const segments: TextSegment[] = []
  let matchIndex = firstMatchIndex
  let position = 0
  let told = 0

  const tell = (end: number, match: number | null) => {
    if (end > told) segments.push({ text: characters.slice(told, end).join(''), matchIndex: match })
    told = Math.max(told, end)
  }

  for (;;) {
    const found = normalized.indexOf(query, position)
    const first = origins[found]
    const last = origins[found + query.length - 1]
    if (first === undefined || last === undefined) break
    let end = last + 1
    while (normalizedLengths[end] === 0) end += 1
    tell(first, null)
    tell(end, matchIndex)
    matchIndex += 1
    position = found + query.length
  }
  tell(characters.length, null)
  return { segments, nextMatchIndex: matchIndex }
}
