import { expect, test } from 'vitest'
import { fileCardIds, readBlock } from './read-block'

const entry = (type: string, props: Record<string, unknown>, catalogVersion = '1') => ({
  id: 'node-1',
  block: { type, props },
  catalogVersion,
})

const CHART = { kind: 'line', title: '', x_key: 'day', series: [{ key: 'mg', label: 'Dose' }], data: [] }
const FILE = { file_id: 'f1', name: 'plan.csv', mime_type: 'text/csv', size: 0 }
const stat = (value: unknown) => ({ stats: [{ label: 'Visits', value }] })

test.each([
  ['a chart without rows', entry('Chart', CHART), true],
  ['a chart without series', entry('Chart', { ...CHART, series: [] }), false],
  ['a chart without an axis', entry('Chart', { ...CHART, x_key: '' }), false],
  ['a figure of 0', entry('StatGroup', stat(0)), true],
  ['a figure that is none', entry('StatGroup', stat(true)), false],
  ['an empty file', entry('FileCard', FILE), true],
  ['a file of less than nothing', entry('FileCard', { ...FILE, size: -1 }), false],
  ['a key that is not known yet', entry('FileCard', { ...FILE, pages: 3 }), true],
  ['an unknown block', entry('Map', {}), false],
  ['a block of another catalog', entry('FileCard', FILE, '1.0'), false],
])('%s is drawn: %o', (_, block, isDrawn) => {
  expect(readBlock(block) !== undefined).toBe(isDrawn)
})

test('a file that has a card is not listed again', () => {
  expect(
    fileCardIds([entry('FileCard', FILE), entry('FileCard', { file_id: 3 }), entry('Map', FILE)]),
  ).toEqual(new Set(['f1']))
})
