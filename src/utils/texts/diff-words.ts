/** A stretch of text that two versions share, or that one of them lacks. */
export interface DiffRun {
  type: 'same' | 'deleted' | 'inserted'
  text: string
}

/** The table of a comparison grows with both texts. Longer ones count as replaced, or they would freeze the page. */
const MOST_CELLS = 16_000_000

/** What changed from one text to the next, word by word. Where words were replaced, the old ones come first. */
export function diffWords(before: string, after: string): DiffRun[] {
  const runs: DiffRun[] = []
  for (const { type, text } of compareTokens(tokensOf(before), tokensOf(after))) {
    const last = runs.at(-1)
    if (last?.type === type) last.text += text
    else runs.push({ type, text })
  }
  return runs
}

/** Words and the blanks between them, in turn. */
const tokensOf = (text: string): string[] => text.match(/\s+|\S+/g) ?? []

/** Where tokens were replaced, all the old ones come before the first new one. */
export function* compareTokens(old: readonly string[], next: readonly string[]): Generator<DiffRun> {
  let atOld = 0
  let atNext = 0
  if ((old.length + 1) * (next.length + 1) <= MOST_CELLS) {
    const commonFrom = commonLengths(old, next)
    while (atOld < old.length && atNext < next.length) {
      const [was = '', is = ''] = [old[atOld], next[atNext]]
      const isSame = was === is
      const isDeleted = !isSame && commonFrom(atOld + 1, atNext) >= commonFrom(atOld, atNext + 1)
      if (isSame) yield { type: 'same', text: was }
      else yield isDeleted ? { type: 'deleted', text: was } : { type: 'inserted', text: is }
      if (isSame || isDeleted) atOld += 1
      if (isSame || !isDeleted) atNext += 1
    }
  }
  for (const text of old.slice(atOld)) yield { type: 'deleted', text }
  for (const text of next.slice(atNext)) yield { type: 'inserted', text }
}

/** How many tokens two lists still share, in order, from a place in each. */
function commonLengths(old: readonly string[], next: readonly string[]) {
  const width = next.length + 1
  const lengths = new Uint16Array((old.length + 1) * width)
  const commonFrom = (atOld: number, atNext: number) => lengths[atOld * width + atNext] ?? 0
  for (let atOld = old.length - 1; atOld >= 0; atOld -= 1) {
    for (let atNext = next.length - 1; atNext >= 0; atNext -= 1) {
      lengths[atOld * width + atNext] =
        old[atOld] === next[atNext]
          ? commonFrom(atOld + 1, atNext + 1) + 1
          : Math.max(commonFrom(atOld + 1, atNext), commonFrom(atOld, atNext + 1))
    }
  }
  return commonFrom
}
