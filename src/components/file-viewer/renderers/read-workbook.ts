import { read, utils, type CellObject, type WorkSheet } from '@e965/xlsx'
import { decodeText } from '@/utils/decode-text'
import { readDelimitedRows } from './delimited-rows'
import { cutRows, type Sheet } from './sheet'
import { formatCell } from './workbook/cell-format'
import { hasLooks } from './workbook/old-looks'
import { markElements, readFormat, readParts, type CellText } from './workbook/text-parts'
import { writeLooks } from './workbook/write-looks'

export interface WorkbookQuestion {
  bytes: Uint8Array
  maxRows: number
  maxSheets: number
}

/** Some programs store tables of web pages and XML under the names of other files. */
const MARKUP = /^\s*<(\?xml|!doctype|!--|html|head|body|meta|style|table|workbook)\b/i

export function readWorkbook({ bytes, maxRows, maxSheets }: WorkbookQuestion): Sheet[] {
  // One row more tells that there are more.
  const sheetRows = maxRows + 1
  const text = isWorkbook(bytes) ? null : decodeText(bytes)
  if (text !== null && !MARKUP.test(text)) {
    const rows = cutRows(readDelimitedRows(text, sheetRows), maxRows)
    return [{ name: '', ...rows, hiddenRows: [], hiddenColumns: [] }]
  }
  if (isOldWorkbook(bytes) && hasLooks(bytes)) throw new Error('Some cells or words may be struck out')
  const options = {
    dense: true,
    cellHTML: false,
    cellNF: true,
    cellStyles: true,
    sheetStubs: true,
    sheetRows,
  }
  const workbook =
    text === null
      ? read(isArchive(bytes) ? writeLooks(bytes, sheetRows) : bytes, { ...options, type: 'array' })
      : // As it stands: "5/10" is no day.
        read(markElements(text), { ...options, type: 'string', raw: true })
  const date1904 = workbook.Workbook?.WBProps?.date1904
  const isShown = (_: string, index: number) => !workbook.Workbook?.Sheets?.[index]?.Hidden
  return workbook.SheetNames.filter(isShown)
    .slice(0, maxSheets)
    .map((name) => ({
      name,
      ...cutRows(rowsOf(workbook.Sheets[name], date1904), maxRows),
      hiddenRows: hiddenOf(workbook.Sheets[name]?.['!rows']),
      hiddenColumns: hiddenOf(workbook.Sheets[name]?.['!cols']),
    }))
}

const hiddenOf = (parts: ({ hidden?: boolean } | undefined)[] = []) =>
  Array.from(parts, (part, index) => (part?.hidden ? index : [])).flat()

/** Excel's files are archives, those of its old versions have a beginning of their own. */
const isWorkbook = (bytes: Uint8Array) => isArchive(bytes) || isOldWorkbook(bytes)
const isArchive = ([first, second]: Uint8Array) => first === 0x50 && second === 0x4b
const isOldWorkbook = ([first, second]: Uint8Array) => first === 0xd0 && second === 0xcf

/** From the first cell on, so that each stands at its number and letter, up to the last one that says something. */
function rowsOf(sheet: WorkSheet | undefined, date1904: boolean | undefined): CellText[][] {
  const cells = sheet?.['!data'] ?? []
  const { e: end } = utils.decode_range(sheet?.['!ref'] ?? 'A1')
  return Array.from({ length: cells.length && end.r + 1 }, (_, index) => {
    const row = Array.from(cells[index] ?? [], (cell?: CellObject) => textOf(cell, date1904))
    return row.slice(0, row.findLastIndex(Boolean) + 1)
  })
}

/** As the program that wrote it would show it. */
function textOf(cell: CellObject | undefined, date1904: boolean | undefined): CellText {
  // Nobody has worked it out yet.
  if (cell?.f && (cell.t === 'z' || cell.v === undefined)) return `=${cell.f}`
  if (!cell || cell.t === 'z' || cell.v === undefined) return ''
  const { look, format } = readFormat(cell.z)
  const isValue = cell.t === 'n' || cell.t === 's'
  const shown = isValue && format ? formatCell(cell.v, format, date1904) : (cell.w ?? String(cell.v))
  return readParts(shown, look)
}
