import { scriptWords } from '../../scripts/catalogue.ts'

/** The scenario that a test asked for by rule, or a person with a `#word` in the name. */
export function scenario<Word extends string>(
  known: readonly Word[],
  ruled: string | undefined,
  name: string | null,
): Word | undefined {
  const wanted = ruled === undefined ? scriptWords(name) : [ruled]
  return known.find((word) => wanted.includes(word))
}
