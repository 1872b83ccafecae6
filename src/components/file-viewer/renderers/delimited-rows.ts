import { cellSeparatorOf } from './cell-separator'

/** The rows of a text file, each cell as it stands there: a pain score of "5/10" is no day in May. */
export function readDelimitedRows(text: string, maxRows: number): string[][] {
  // Some programs name the separator in a line of its own.
  const [named = '', ownSeparator] = /^sep=(.)\r?\n/.exec(text) ?? []
  const separator = ownSeparator ?? cellSeparatorOf(text)
  const code = `\\u${separator.charCodeAt(0).toString(16).padStart(4, '0')}`
  const nextCell = new RegExp(`(?:"([^"]*(?:""[^"]*)*)"?)?([^${code}\\r\\n]*)(${code}|\\r\\n?|\\n|$)`, 'y')
  nextCell.lastIndex = named.length

  const rows: string[][] = []
  let row: string[] = []
  while (nextCell.lastIndex < text.length && rows.length < maxRows) {
    const [, quoted = '', plain = '', end] = nextCell.exec(text) ?? []
    // ="007" keeps a spreadsheet from making a number of it.
    row.push(quoted.replaceAll('""', '"') + plain.replace(/^="(.*)"$/, '$1'))
    if (end === separator) continue
    rows.push(row)
    row = []
  }
  return row.length > 0 ? [...rows, row] : rows
}
