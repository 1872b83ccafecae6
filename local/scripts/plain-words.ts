/** Text as it is compared: lower case, without accents and punctuation, one blank between words. */
export function plainWords(text: string): string {
  return text
    .normalize('NFD')
    .replaceAll(/\p{Diacritic}/gu, '')
    .toLowerCase()
    .replaceAll(/['’]/g, '')
    .replaceAll(/(?:[^\p{L}\p{N}.%]|\.(?!\d))+/gu, ' ')
    .trim()
}

const SPELLED_OUT: Record<string, string> = { ä: 'ae', ö: 'oe', ü: 'ue' }

/** "Müller" as it is written, and as it is typed where there is no "ü". */
const spellings = (text: string) => [
  plainWords(text),
  plainWords(
    text
      .toLowerCase()
      .normalize('NFC')
      .replaceAll(/[äöü]/g, (letter) => SPELLED_OUT[letter] ?? letter),
  ),
]

/** Whether the text holds each of the typed words, in any order. */
export function holdsWords(text: string, typed: string): boolean {
  const texts = spellings(text)
  return spellings(typed).some((words) =>
    words.split(' ').every((word) => texts.some((spelling) => spelling.includes(word))),
  )
}
