import { expect, test } from 'vitest'
import { isStillRead } from '@/services/patient-files'
import { collectMessageFileNames, getFileReadingSummary, pendingFileStatus } from './file-reading'

const reading = (pagesRead: number | null, pagesTotal: number | null) => ({
  status: { ...pendingFileStatus('a'), pagesRead, pagesTotal },
})

test.each([
  { files: [reading(3, 12)], summary: { read: 3, total: 12 } },
  { files: [reading(3, 12), reading(null, 4), reading(0, 0)], summary: { read: 3, total: 16 } },
  { files: [reading(3, 12), reading(null, null)], summary: null },
  { files: [reading(0, 0)], summary: null },
])('pages are added up once all are known: $summary', ({ files, summary }) => {
  expect(getFileReadingSummary(files)).toEqual(summary)
})

test.each([
  [reading(null, null), true],
  [reading(11, 12), true],
  [reading(12, 12), false],
])('%j is still read: %j', ({ status }, isRead) => {
  expect(isStillRead(status)).toBe(isRead)
})

test('files are named as their last message names them', () => {
  const sent = { attachments: [{ name: 'b.pdf', patientFileId: 'b' }, { name: 'elsewhere.pdf' }] }
  const names = collectMessageFileNames(
    [sent],
    [
      { id: 'a', name: 'a.pdf' },
      { id: 'b', name: 'old.pdf' },
    ],
  )
  expect([...names]).toEqual([
    ['a', 'a.pdf'],
    ['b', 'b.pdf'],
  ])
})
