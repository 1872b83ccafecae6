import type { BlockLabel, BlockRow } from '@/services/assistant'

export type ChartRow = Record<string, string | number | null>

/** What can be drawn of the rows. A value that is no number becomes a gap. */
export const normalizeChartRows = (
  rows: readonly BlockRow[],
  xKey: string,
  series: readonly BlockLabel[],
): ChartRow[] =>
  rows.map((row) => ({
    ...Object.fromEntries(series.map(({ key }) => [key, toChartNumber(row[key])])),
    [xKey]: String(row[xKey] ?? ''),
  }))

function toChartNumber(value: BlockRow[string] | undefined): number | null {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) ? number : null
}
