/** From `at` up to `end`, which is no longer part of it. */
export interface TextRange {
  at: number
  end: number
}

export const rangeOfMatch = ({ 0: match, index }: RegExpExecArray): TextRange => ({
  at: index,
  end: index + match.length,
})

/** Ranges in the order of the text, with those that overlap as one: what `findRangeAround` searches. */
export function uniteRanges(ranges: readonly TextRange[]): TextRange[] {
  const united: TextRange[] = []
  for (const { at, end } of ranges.toSorted((a, b) => a.at - b.at)) {
    const last = united.at(-1)
    if (last && at < last.end) last.end = Math.max(last.end, end)
    else united.push({ at, end })
  }
  return united
}

/** Halves what is left with each step: a long answer has thousands of brackets, and is read with each new word. */
export function findRangeAround(ranges: readonly TextRange[], offset: number): TextRange | undefined {
  let from = 0
  let to = ranges.length
  while (from < to) {
    const middle = (from + to) >> 1
    const range = ranges[middle]!
    if (offset < range.at) to = middle
    else if (offset >= range.end) from = middle + 1
    else return range
  }
  return undefined
}

export const isWithin = (ranges: readonly TextRange[], offset: number) =>
  findRangeAround(ranges, offset) !== undefined
