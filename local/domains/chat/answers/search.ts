import { plainWords } from '../../../scripts/plain-words.ts'
import type { Fact } from '../facts/fact.ts'

// Words that stand in any question.
const COMMON = new Set(
  `a about all an and any are as at be been by can could did do does for from had has have he her him his how i if in
  is it its last latest me my of on or our patient please record say she show still tell that the their them there
  they this to was we were what when where which who why will with would you your common know like taking wrong many much patients
  take taken takes think want`.split(/\s+/),
)
const ENDINGS = /(iness|ness|ations?|ing|ies|ied|ed|es|s|y)$/

/** Statements that speak of what was asked, the closest first. */
export function findFacts(question: string, facts: readonly Fact[], most: number): Fact[] {
  const stems = stemsOf(question)
  const seen = new Set<string>()
  return facts
    .map((fact) => ({ fact, hits: hitsOf(stems, fact) }))
    .filter(({ hits }) => hits > 0)
    .toSorted((a, b) => b.hits - a.hits)
    .map(({ fact }) => fact)
    .filter(({ text }) => !seen.has(plainWords(text)) && seen.add(plainWords(text)))
    .slice(0, most)
}

export const stemsOf = (question: string): string[] => [
  ...new Set(
    plainWords(question)
      .split(' ')
      .filter((word) => word.length > 2 && !COMMON.has(word))
      .map((word) => word.replace(ENDINGS, '') || word),
  ),
]

export function hitsOf(stems: string[], { text, heading }: Fact): number {
  const words = plainWords(`${text} ${heading}`).split(' ')
  return stems.filter((stem) => words.some((word) => word.startsWith(stem))).length
}
