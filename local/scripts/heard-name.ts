// How people say who they are, and how a dictation begins.
const INTRODUCTION =
  /(?:\bIt's|\bI'm|\b[Mm]y name is|\bRegarding|\bSoy|\b[Mm]e llamo|\bPaciente:|\bGood (?:morning|afternoon),) (\p{Lu}[\p{L}'-]+) ((?:(?:de|del|la|van|von) )*\p{Lu}[\p{L}'-]+(?: (?:(?:de|del|la|van|von) )*\p{Lu}[\p{L}'-]+)*)/u

/** The first full name that somebody is introduced by. */
export function heardName(texts: string[]): { first_name: string; last_name: string } | undefined {
  for (const text of texts) {
    const [, first_name, last_name] = INTRODUCTION.exec(text) ?? []
    if (first_name && last_name) return { first_name, last_name }
  }
  return undefined
}
