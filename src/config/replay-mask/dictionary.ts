import { EN_TRANSLATIONS } from '@/i18n/locales/en'
import { ES_TRANSLATIONS } from '@/i18n/locales/es'

/** Everything that Halvend itself writes on its screens, in the form in which a recorder meets it. */

type Pattern = {
  /** The words around the placeholders, in order, with single blanks. */
  fixedParts: string[]
  /** The whole text, each placeholder a group whose place is known. */
  whole: RegExp
}

const TAG = /<\/?\w+>/
const PLACEHOLDER = /\{\w+\}/

export const literals = new Set<string>()
const patternsBySource = new Map<string, Pattern>()

// Each tagged run of a rich text is an element of its own on the page.
for (const piece of [EN_TRANSLATIONS, ES_TRANSLATIONS].flatMap(leavesOf).flatMap((text) => text.split(TAG))) {
  const parts = piece.split(PLACEHOLDER)
  if (parts.every((part) => part.trim() === '')) continue
  if (parts.length === 1) literals.add(normalize(piece))
  else {
    const source = `^\\s*${parts.map(toPattern).join('([\\s\\S]*?)')}\\s*$`
    if (!patternsBySource.has(source)) {
      patternsBySource.set(source, { fixedParts: fixedPartsOf(piece), whole: new RegExp(source, 'd') })
    }
  }
}

export const patterns = [...patternsBySource.values()]

export function normalize(text: string) {
  return text.trim().replace(/\s+/g, ' ')
}

/** Blanks beside a placeholder count: without them a text could pass that the pattern then refuses slowly. */
function fixedPartsOf(piece: string) {
  return normalize(piece).split(PLACEHOLDER)
}

function leavesOf(table: object): string[] {
  return Object.values(table).flatMap((entry: unknown) => {
    if (typeof entry === 'string') return [entry]
    return typeof entry === 'object' && entry !== null ? leavesOf(entry) : []
  })
}

function toPattern(part: string) {
  return part.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&').replace(/\s+/g, '\\s+')
}
