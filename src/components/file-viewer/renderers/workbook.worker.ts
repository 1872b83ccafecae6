import { read, utils, type WorkSheet } from '@e965/xlsx'
import { answerQuestions } from '@/utils/ask-worker'
import { decodeText } from '@/utils/decode-text'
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
    : // As it stands in the file: a pain score of "5/10" is no day in May.
      read(withSeparator(decodeText(bytes)), { ...options, type: 'string', raw: true })
  return workbook.SheetNames.slice(0, maxSheets).map((name) => ({
    name,
    ...cutRows(rowsOf(workbook.Sheets[name]), maxRows),
  }))
})

/** Excel's files are archives, those of its old versions have a beginning of their own. */
const isWorkbook = ([first, second]: Uint8Array) =>
  (first === 0x50 && second === 0x4b) || (first === 0xd0 && second === 0xcf)

/** Named in the first line, it keeps the reader from taking a text that begins with "<5" or "ID" for something else. */
function withSeparator(text: string): string {
  const [firstLine = ''] = text.split(/[\r\n]/, 1)
  const count = (separator: string) => firstLine.split(separator).length
  const [separator] = [',', '\t', ';'].toSorted((one, other) => count(other) - count(one))
  return `sep=${separator}\n${text}`
}

const rowsOf = (sheet: WorkSheet | undefined) =>
  sheet ? utils.sheet_to_json<string[]>(sheet, { header: 1, raw: false, defval: '', blankrows: true }) : []
