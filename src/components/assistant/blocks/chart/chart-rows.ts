import type { BlockLabel, BlockRow } from '@/services/assistant'

export type ChartRow = Record<string, string | number | null>

/** What can be drawn of the rows. A value that is no number becomes a gap. */
export function normalizeChartRows(
  rows: readonly BlockRow[],
  xKey: string,
  series: readonly BlockLabel[],
): ChartRow[] {
  const columns = series.map(({ key }) => [key, numbersOf(rows, key)] as const)
  return rows.map((row, index) => ({
    ...Object.fromEntries(columns.map(([key, numbers]) => [key, numbers[index] ?? null])),
    [xKey]: String(row[xKey] ?? ''),
  }))
}

/** "<5" and ">1000" are results, too, and no line shows them. */
export const isDrawnWhole = (rows: readonly BlockRow[], series: readonly BlockLabel[]) =>
  series.every(({ key }) =>
    numbersOf(rows, key).every((number, index) => number !== null || isMissing(rows[index]?.[key])),
  )

const isMissing = (value: BlockRow[string] | undefined) => String(value ?? '').trim() === ''

/**
 * "1.250" is a thousand in Spanish, and hardly more than one in English. Beside "0.500" or "7.35" it has decimals.
 * Otherwise only the table has it, as it was written.
 */
function numbersOf(rows: readonly BlockRow[], key: string): (number | null)[] {
  const values = rows.map((row) => row[key])
  const hasDecimals = values.some(
    (value) => !isEither(value) && toChartNumber(value) !== null && String(value).includes('.'),
  )
  return values.map((value) => (hasDecimals || !isEither(value) ? toChartNumber(value) : null))
}

const isEither = (value: BlockRow[string] | undefined) =>
  typeof value === 'string' && /^\s*[+-]?[1-9]\d{0,2}\.\d{3}\s*$/.test(value)

function toChartNumber(value: BlockRow[string] | undefined): number | null {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) ? number : null
}

const LEAST_Y_AXIS_WIDTH_PX = 32
const FIGURE_WIDTH_PX = 7.5
/** The axis goes on to the next round number. */
const ROUNDED_UP = 1.35

const numbersIn = (rows: readonly ChartRow[], series: readonly BlockLabel[]) =>
  rows.flatMap((row) => series.map(({ key }) => Number(row[key] ?? 0)))

export const goesBelowZero = (rows: readonly ChartRow[], series: readonly BlockLabel[]) =>
  numbersIn(rows, series).some((number) => number < 0)

/** Room for the longest number beside the chart, estimated so that nobody has to measure it. */
export function yAxisWidth(rows: readonly ChartRow[], series: readonly BlockLabel[]): number {
  const highest = Math.max(...numbersIn(rows, series).map(Math.abs)) * ROUNDED_UP
  const hasMinus = goesBelowZero(rows, series)
  const places = highest > 0 ? Math.floor(Math.log10(highest)) : 0
  // "160000", or "0.0025" with two figures behind the zeros.
  const length = (places < 0 ? 3 - places : places + 1) + (hasMinus ? 1 : 0)
  return Math.max(LEAST_Y_AXIS_WIDTH_PX, Math.ceil((length + 1) * FIGURE_WIDTH_PX))
}
