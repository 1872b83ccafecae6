import type { CellText } from './workbook/text-parts'

export interface Workbook {
  sheets: Sheet[]
  /** Something lies over the cells that isn't shown: pictures, charts, boxes with words or ticks. */
  hasObjects: boolean
}

export interface Sheet {
  name: string
  /** The cells as the program that wrote them would show them. */
  rows: CellText[][]
  hasMoreRows: boolean
  /** By their places: those that the program hides, as a filter does with stopped drugs. */
  hiddenRows: number[]
  hiddenColumns: number[]
}

/** More would keep the page from answering. */
const MAX_CELLS = 50_000
const MAX_CHARACTERS = 2_000_000
/** More than Excel allows. Browsers lay out a cell at once, and one that is made for it takes them minutes. */
const MAX_CELL_CHARACTERS = 40_000

/** The first rows, and fewer of them where they are very wide or full of text. */
export function cutRows(rows: CellText[][], maxRows: number): Pick<Sheet, 'rows' | 'hasMoreRows'> {
  const shown: CellText[][] = []
  let columnCount = 1
  let characters = 0
  for (const row of rows.slice(0, maxRows)) {
    columnCount = Math.max(columnCount, row.length)
    const lengths = row.map(lengthOf)
    if (lengths.some((length) => length > MAX_CELL_CHARACTERS)) throw new Error('A cell holds too much')
    characters += lengths.reduce((sum, length) => sum + length, 0)
    const isTooMuch = columnCount * (shown.length + 1) > MAX_CELLS || characters > MAX_CHARACTERS
    if (isTooMuch) break
    shown.push(row)
  }
  return { rows: shown, hasMoreRows: shown.length < rows.length }
}

const lengthOf = (cell: CellText) =>
  typeof cell === 'string' ? cell.length : cell.reduce((sum, { text }) => sum + text.length, 0)

/** As spreadsheets name their columns: A to Z, then AA, AB and so on. */
export function columnName(index: number): string {
  const letter = String.fromCharCode(65 + (index % 26))
  return index < 26 ? letter : columnName(Math.floor(index / 26) - 1) + letter
}
