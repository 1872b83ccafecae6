import { expect, test } from 'vitest'
import { formatBlockValue, formatStatDelta, statGroupColumns, stripTrailingDate } from './block-values'
import { normalizeChartRows, yAxisWidth } from './chart/chart-rows'
import { placeLastValueLabels } from './chart/last-value-labels'
import { fileKindLabel, fileSizeText } from './file-facts'

test.each([
  [true, 'Yes'],
  [0, '0'],
  [null, ''],
  ['2031-05-04', 'May 4, 2031'],
  ['2031-02-30', '2031-02-30'],
  ['2031-5-4', '2031-5-4'],
  ['2031-05-04T09:30', '2031-05-04T09:30'],
])('the cell %o reads "%s"', (value, text) => {
  expect(formatBlockValue(value)).toBe(text)
})

test.each([
  [' -3.2 kg ', '−3.2 kg'],
  ['+3%', '+3%'],
  ['-', '−'],
])('the change "%s" reads "%s"', (delta, text) => {
  expect(formatStatDelta(delta)).toBe(text)
})

test('figures stand in rows that are filled evenly', () => {
  expect([1, 2, 3, 4, 5, 6].map(statGroupColumns)).toEqual([1, 2, 3, 2, 3, 3])
})

test('a source does not repeat the date of its item', () => {
  expect(stripTrailingDate('Visit · 2031-05-04', '2031-05-04')).toBe('Visit')
  expect(stripTrailingDate('Visit · 2031-05-04', '2031-05-05')).toBe('Visit · 2031-05-04')
})

test.each([
  [[120, 80], 32],
  [[99_999], 53],
  [[-1_500_000, 3], 68],
  [[0.0025], 53],
])('the axis of %j is %i px wide', (values, width) => {
  const rows = values.map((mg) => ({ mg }))
  expect(yAxisWidth(rows, [{ key: 'mg', label: 'Dose' }])).toBe(width)
})

test.each([
  [
    [12, ' 12 ', '12 mg', '', true, null],
    [12, 12, null, null, null, null],
  ],
  // Thousands in Spanish.
  [
    ['950', '1.250'],
    [950, null],
  ],
  [
    ['0.500', '1.250', '7.125'],
    [0.5, 1.25, 7.125],
  ],
  [
    [7.412, '7.380'],
    [7.412, 7.38],
  ],
])('of the values %j a chart draws %j', (values, drawn) => {
  const rows = normalizeChartRows(
    values.map((mg) => ({ mg, note: 'left out' })),
    'day',
    [{ key: 'mg', label: 'Dose' }],
  )
  expect(rows).toEqual(drawn.map((mg) => ({ day: '', mg })))
})

test.each<[string, Record<string, number | null>[], [lastIndex: number, dy: number][]]>([
  [
    'far apart',
    [{ a: 100, b: 80 }],
    [
      [0, -8],
      [0, -8],
    ],
  ],
  [
    'close together',
    [{ a: 99, b: 100 }],
    [
      [0, 16],
      [0, -8],
    ],
  ],
  [
    'three close together',
    [{ a: 100, b: 99, c: 98 }],
    [
      [0, -8],
      [0, 16],
      [0, -8],
    ],
  ],
  [
    'below zero',
    [{ a: -10, b: -12 }],
    [
      [0, -8],
      [0, -8],
    ],
  ],
  [
    'ending early or never there',
    [
      { a: 5, b: null },
      { a: null, b: null },
    ],
    [
      [0, -8],
      [-1, -8],
    ],
  ],
])('last values %s do not cover each other', (_, rows, labels) => {
  expect(placeLastValueLabels(rows, Object.keys(rows[0] ?? {}))).toEqual(
    labels.map(([lastIndex, dy]) => ({ lastIndex, dy })),
  )
})

test.each([
  [0, '0 B'],
  [1_023, '1023 B'],
  [1_536, '2 KB'],
  [1_048_575, '1024 KB'],
  [1_572_864, '1.5 MB'],
])('%d bytes read "%s"', (bytes, text) => {
  expect(fileSizeText(bytes)).toBe(text)
})

test.each([
  ['report.final.PDF', 'application/pdf', 'PDF'],
  ['letter.docx', '', 'Word'],
  ['data.json', 'application/json', 'JSON'],
  ['notes', 'text/plain', 'PLAIN'],
])('the kind of "%s" is told', (name, mimeType, kind) => {
  expect(fileKindLabel(name, mimeType)).toBe(kind)
})
