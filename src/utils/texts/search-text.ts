// Words are found whatever their accents and capitals, and however a computer writes "é": the names of a Mac's files hold
// an "e" and an accent.

/** What takes more than a change of capitals: accents, other scripts, and ^ and `, which count as accents. */
export const UNUSUAL = /[^ -\]_a-~]/gu
const plainForms = new Map<string, string>()

/** Remembered for each character: Unicode's tables are slow, and a session of three hours has a third of a million. */
function plainFormOf(character: string) {
  const known = plainForms.get(character)
  if (known !== undefined) return known
  const plain = character
    .normalize('NFD')
    .replaceAll(/\p{Diacritic}/gu, '')
    .toLowerCase()
  plainForms.set(character, plain)
  return plain
}

export const normalizeForSearch = (text: string) => text.replaceAll(UNUSUAL, plainFormOf).toLowerCase()

export const holdsTyped = (text: string, typed: string) =>
  normalizeForSearch(text).includes(normalizeForSearch(typed.trim()))
