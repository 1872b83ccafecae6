import { utils, write, type WorkBook } from '@e965/xlsx'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { SheetGrid } from './sheet-grid'

async function show(book: WorkBook, isCompact = false) {
  const { container } = await render(
    <SheetGrid
      blob={new Blob([write(book, { type: 'array' })])}
      isCompact={isCompact}
      width={800}
      loading="loading"
      fallback="no preview"
    />,
  )
  await expect.poll(() => container.textContent).not.toBe('loading')
  return container
}

test.each([true, false])('what a workbook hides stays hidden (in a card: %s)', async (isCompact) => {
  const sheet = utils.aoa_to_sheet([
    ['Drug', 'Before', 'Now'],
    ['Aspirin', '300 mg', 'stopped'],
    ['Ramipril', '2.5 mg', '5 mg'],
  ])
  sheet['!rows'] = [{}, { hidden: true }]
  sheet['!cols'] = [{}, { hidden: true }]
  const book = utils.book_new()
  utils.book_append_sheet(book, utils.aoa_to_sheet([['Metformin']]), 'Choices')
  utils.book_append_sheet(book, sheet, 'Drugs')
  book.Workbook = { Sheets: [{ Hidden: 1 }, { Hidden: 0 }] }
  const container = await show(book, isCompact)
  const rows = [...container.querySelectorAll('tr')]
  expect(rows.map(({ cells }) => Array.from(cells, (cell) => cell.textContent))).toEqual([
    ['', 'A', 'C'],
    ['1', 'Drug', 'Now'],
    ['3', 'Ramipril', '5 mg'],
  ])
})

test('on paper the last columns of a wide workbook stand below the first ones, each row with its name', async () => {
  const tests = ['Creatinine', 'Hemoglobin', 'Leukocytes', 'Magnesium', 'Phosphate', 'Platelets', 'Potassium']
  const rows = [
    ['Patient', ...tests],
    ['Marsh', ...tests.map((_, index) => index)],
  ]
  const book = utils.book_new(utils.aoa_to_sheet(rows))
  const container = await show(book)
  const tables = () =>
    Array.from(container.querySelectorAll('table'), ({ rows }) =>
      Array.from(rows[2]?.cells ?? [], (cell) => cell.textContent).join(' '),
    )
  expect(tables()).toEqual(['2 Marsh 0 1 2 3 4 5 6'])
  const print = () => {
    dispatchEvent(new Event('beforeprint'))
    return tables().slice(1)
  }
  // A table that has just come into sight hears of it a moment later.
  await expect.poll(print).toEqual(['2 Marsh 0 1 2 3 4', '2 Marsh 5 6'])
})
