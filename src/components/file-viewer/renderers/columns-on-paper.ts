import { SHEET_WIDTH, widthOnPaper } from '@/components/markdown/fits-on-paper'
import type { CellText } from './workbook/text-parts'

/** So wide are cells at most. A longer address is parted. */
const WIDEST_CELL = 400

/** The columns that stand beside each other on paper. The first one comes again with the others: it says whose row it is. */
export function columnsOnPaper(rows: readonly CellText[][], columns: readonly number[]): number[][] {
  const widths = columns.map((column) =>
    Math.min(WIDEST_CELL, widthOnPaper(rows.map((row) => textOf(row[column])))),
  )
  const [nameWidth = 0] = widths
  const hasNames = nameWidth < SHEET_WIDTH / 3
  const parts: number[][] = [[]]
  let room = SHEET_WIDTH
  for (const [index, column] of columns.entries()) {
    const width = widths[index] ?? 0
    if (index > 0 && width > room) {
      parts.push(hasNames ? columns.slice(0, 1) : [])
      room = SHEET_WIDTH - (hasNames ? nameWidth : 0)
    }
    parts.at(-1)?.push(column)
    room -= width
  }
  return parts
}

const textOf = (cell: CellText = '') =>
  typeof cell === 'string' ? cell : cell.map(({ text }) => text).join('')
