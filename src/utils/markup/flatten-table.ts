import { parseHtml } from './parse-html'

const EMPTY_CELL = '–'
const CELL_GAP = ' · '
/** These fit into no line. A row with them lays out a page, whose parts stand below each other. */
const PARTS_OF_PAGE = 'h1, h2, h3, li'

type Cell = HTMLTableCellElement | undefined

/**
 * A table as one paragraph for each row: "Metformin · – · 500 mg". Every cell keeps its place, so that nobody reads a
 * dose of the evening as one of the morning.
 */
export function tableAsLines({ caption, rows }: HTMLTableElement): string {
  const grid = cellsInPlace([...rows])
  const widest = grid.reduce((most, row) => (row.length > most.length ? row : most), [])
  // Without words, the first and last columns only keep a distance. Between others, one may be "Noon" in another row.
  const isWorded = [...widest.keys()].map((column) => grid.some((row) => hasWords(row[column])))
  const [first, last] = [isWorded.indexOf(true), isWorded.lastIndexOf(true)]
  const lines = grid.map((row) => lineOf(widest.map((_, column) => row[column]).slice(first, last + 1)))
  return (caption?.innerHTML ?? '') + lines.join('')
}

/** A cell that covers several rows or columns stands in each of them. */
function cellsInPlace(rows: HTMLTableRowElement[]): Cell[][] {
  const width = rows.reduce((most, { cells }) => Math.max(most, cells.length), 0)
  const grid = rows.map((): Cell[] => [])
  for (const [top, { cells }] of rows.entries()) {
    for (const cell of cells) {
      const { rowSpan, colSpan } = isPartOfPage(cell) ? { rowSpan: 1, colSpan: 1 } : cell
      const row = grid[top] ?? []
      const left = [...row, undefined].indexOf(undefined)
      const right = Math.max(left + 1, Math.min(left + colSpan, width))
      for (const covered of grid.slice(top, top + rowSpan)) {
        for (let column = left; column < right; column += 1) covered[column] = cell
      }
    }
  }
  return grid
}

function lineOf(row: Cell[]): string {
  const cells = [...new Set(row)]
  if (!cells.some(hasWords)) return ''
  if (cells.length === 1 || cells.some(isPartOfPage)) {
    return cells.map((cell) => (cell && hasWords(cell) ? cell.innerHTML : `<p>${EMPTY_CELL}</p>`)).join('')
  }
  // Whoever selects half a row says nothing of its last cells.
  const written = row.slice(0, row.findLastIndex(Boolean) + 1)
  return `<p>${written.map((cell) => (cell && hasWords(cell) ? inOneLine(cell) : EMPTY_CELL)).join(CELL_GAP)}</p>`
}

function inOneLine(cell: HTMLTableCellElement): string {
  const line = parseHtml(cell.innerHTML)
  const paragraphs = [...line.querySelectorAll('p')]
  for (const paragraph of paragraphs) {
    if (paragraph !== paragraphs.at(-1)) paragraph.append(line.ownerDocument.createElement('br'))
    paragraph.replaceWith(...paragraph.childNodes)
  }
  return line.innerHTML
}

const hasWords = (cell: Cell) => Boolean(cell?.textContent?.trim())
const isPartOfPage = (cell: Cell) => Boolean(cell?.querySelector(PARTS_OF_PAGE))
