import { expect, test } from 'vitest'
import { mergePatientFileRows } from './file-rows'
import { nextStatusPoll } from './reading-progress'
import { patientFileSchema, type PatientFilesFilter } from './records'
import { getPatientFileStatusLabel } from './status-label'

const fileOf = (facts: object) =>
  patientFileSchema.parse({
    id: 'a',
    state: 'ready',
    name: 'a.pdf',
    mimeType: 'application/pdf',
    sizeBytes: 1,
    uploadedAt: '2031-05-04T09:30:00.000Z',
    ...facts,
  })

test.each([
  { states: ['ready', 'processing', 'unknown'], elapsedMs: 119_999, next: 3_000 },
  { states: ['processing'], elapsedMs: 120_000, next: 15_000 },
  { states: ['ready', 'unknown'], elapsedMs: 0, next: 15_000 },
  { states: ['ready', 'failed'], elapsedMs: 0, next: false },
])('after $elapsedMs ms with $states the next poll is in $next', ({ states, elapsedMs, next }) => {
  expect(
    nextStatusPoll(
      states.map((state) => fileOf({ state })),
      elapsedMs,
    ),
  ).toBe(next)
})

test.each([
  { file: { state: 'ready' }, label: undefined },
  { file: { state: 'unknown' }, label: undefined },
  { file: { state: 'failed' }, label: 'Failed' },
  {
    file: { state: 'failed', failure: { reason: 'encrypted', stage: 'reading' } },
    label: 'The file is password protected.',
  },
  {
    file: { state: 'failed', failure: { reason: 'new reason', stage: 'reading' } },
    label: 'Something went wrong reading the file.',
  },
  { file: { state: 'processing', pagesRead: 0, pagesTotal: 0 }, label: 'Preparing' },
  { file: { state: 'processing', pagesRead: null, pagesTotal: 9 }, label: 'Preparing' },
  { file: { state: 'processing', pagesRead: 4, pagesTotal: 9 }, label: 'Reading · 4/9 pages' },
])('$file reads "$label"', ({ file, label }) => {
  expect(getPatientFileStatusLabel(fileOf(file))?.label).toBe(label)
})

const uploaded = [
  fileOf({ id: 'newest', uploadedAt: '2031-05-09T00:00:00.000Z' }),
  fileOf({ id: 'same time', uploadedAt: '2031-05-05T00:00:00.000Z' }),
]
const generated = [
  { id: 'plan', name: 'Plan.docx', chatId: 1, createdAt: '2031-05-05T00:00:00.000Z' },
  { id: 'unnamed', mimeType: 'text/csv', chatId: 1, createdAt: '2031-05-07T00:00:00.000Z' },
]

type Case = { page?: number; source?: 'uploaded' | 'generated'; filter?: PatientFilesFilter; rows: string[] }

test.each<Case>([
  { rows: ['newest', 'unnamed', 'same time', 'plan'] },
  { page: 2, rows: ['newest', 'same time'] },
  { source: 'uploaded', rows: ['newest', 'same time'] },
  { source: 'generated', rows: ['unnamed', 'plan'] },
  { source: 'generated', filter: { name: 'pLáN' }, rows: ['plan'] },
  { source: 'generated', filter: { category: 'spreadsheet' }, rows: ['unnamed'] },
  { source: 'generated', filter: { uploadedFrom: '2031-05-06T00:00:00.000Z' }, rows: ['unnamed'] },
])('page $page, source $source, $filter: $rows', ({ page = 1, source, filter, rows }) => {
  const merged = mergePatientFileRows({ uploaded, generated, filter, page, source })
  expect(merged.map(({ file }) => file.id)).toEqual(rows)
})
