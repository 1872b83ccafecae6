import { read, SSF, utils, type CellObject, type WorkSheet } from '@e965/xlsx'
import { decodeText } from '@/utils/decode-text'
import { readDelimitedRows } from './delimited-rows'
import { cutRows, type Sheet } from './sheet'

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
    return [{ name: '', ...cutRows(readDelimitedRows(text, sheetRows), maxRows) }]
  }
  const options = { dense: true, cellHTML: false, cellNF: true, sheetStubs: true, sheetRows }
  const workbook =
    text === null ? read(bytes, { ...options, type: 'array' }) : read(text, { ...options, type: 'string' })
  const date1904 = workbook.Workbook?.WBProps?.date1904
  return workbook.SheetNames.slice(0, maxSheets).map((name) => ({
    name,
    ...cutRows(rowsOf(workbook.Sheets[name], date1904), maxRows),
  }))
}

/** Excel's files are archives, those of its old versions have a beginning of their own. */
const isWorkbook = ([first, second]: Uint8Array) =>
  (first === 0x50 && second === 0x4b) || (first === 0xd0 && second === 0xcf)

/** From the first cell on, so that each stands at its number and letter, up to the last one that says something. */
function rowsOf(sheet: WorkSheet | undefined, date1904: boolean | undefined): string[][] {
  const cells = sheet?.['!data'] ?? []
  const { e: end } = utils.decode_range(sheet?.['!ref'] ?? 'A1')
  return Array.from({ length: cells.length && end.r + 1 }, (_, index) => {
    const row = Array.from(cells[index] ?? [], (cell?: CellObject) => textOf(cell, date1904))
    return row.slice(0, row.findLastIndex(Boolean) + 1)
  })
}

/** The usual form of a day is another one on each computer: the library's "2/1/26" is the first of February. */
const LOCAL_DAY = /^m\/d\/yy(?=$| )/

/** As the program that wrote it would show it. */
function textOf(cell: CellObject | undefined, date1904: boolean | undefined): string {
  if (!cell) return ''
  if (cell.t === 'n' && typeof cell.z === 'string' && LOCAL_DAY.test(cell.z)) {
    return SSF.format(cell.z.replace(LOCAL_DAY, 'd mmm yyyy'), cell.v, { date1904 })
  }
  if (cell.w !== undefined) return cell.w
  // Nobody has worked it out yet.
  if (cell.f) return `=${cell.f}`
  if (cell.t === 'z' || cell.v === undefined) return ''
  // The library doesn't know the dots of "dd.mm.yyyy", and would write the month first.
  const format = typeof cell.z === 'string' ? cell.z.replaceAll(/(?<=[dmy])\./gi, String.raw`\.`) : 'General'
  return SSF.format(format, cell.v, { date1904 })
}
