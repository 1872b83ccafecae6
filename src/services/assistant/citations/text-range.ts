/** From `at` up to `end`, which is no longer part of it. */
export interface TextRange {
  at: number
  end: number
}

export const isWithin = (ranges: readonly TextRange[], offset: number) =>
  ranges.some(({ at, end }) => at <= offset && offset < end)

export const rangeOfMatch = ({ 0: match, index }: RegExpExecArray): TextRange => ({
  at: index,
  end: index + match.length,
})
