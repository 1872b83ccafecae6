import { read, utils, type ParsingOptions, type WorkSheet } from '@e965/xlsx'
import { answerQuestions } from '@/utils/ask-worker'
import { decodeText } from '@/utils/decode-text'
import { cellSeparatorOf } from './cell-separator'
import { cutRows, type Sheet } from './sheet'

export interface WorkbookQuestion {
  bytes: Uint8Array
  maxRows: number
  maxSheets: number
}

answerQuestions(({ bytes, maxRows, maxSheets }: WorkbookQuestion): Sheet[] => {
  // One row more tells that there are more.
  const options = {
    dense: true,
    cellDates: true,
    cellFormula: false,
    cellHTML: false,
    sheetRows: maxRows + 1,
  }
  const workbook = isWorkbook(bytes)
    ? read(bytes, { ...options, type: 'array' })
    : readText(decodeText(bytes), options)
  return workbook.SheetNames.slice(0, maxSheets).map((name) => ({
    name,
    ...cutRows(rowsOf(workbook.Sheets[name]), maxRows),
  }))
})

/** As it stands in the file: a pain score of "5/10" is no day in May. */
const readText = (text: string, options: ParsingOptions) =>
  read(text, { ...options, type: 'string', raw: true, FS: cellSeparatorOf(text) })

/** Excel's files are archives, those of its old versions have a beginning of their own. */
const isWorkbook = ([first, second]: Uint8Array) =>
  (first === 0x50 && second === 0x4b) || (first === 0xd0 && second === 0xcf)

const rowsOf = (sheet: WorkSheet | undefined) =>
  sheet ? utils.sheet_to_json<string[]>(sheet, { header: 1, raw: false, defval: '', blankrows: true }) : []
