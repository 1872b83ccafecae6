import { expect, test } from 'vitest'
import type { PatientFileStatus } from '@/services/patient-files'
import { attachmentReadingLabel, pileReadingLabel } from './reading-label'

const file: PatientFileStatus = {
  id: 'a',
  state: 'processing',
  failure: null,
  pagesRead: null,
  pagesTotal: null,
}
const ready: PatientFileStatus = { ...file, state: 'ready' }
const because = (reason: string): PatientFileStatus => ({
  ...file,
  state: 'failed',
  failure: { reason, stage: 'read' },
})

test.each<[PatientFileStatus | undefined, string | undefined]>([
  [undefined, undefined],
  [file, 'Preparing…'],
  [{ ...file, pagesTotal: 12 }, 'Reading… 0/12 pages'],
  [{ ...file, pagesTotal: 12, pagesRead: 12 }, 'Read'],
  [ready, 'Read'],
  [{ ...file, state: 'unknown' }, undefined],
  [{ ...file, state: 'failed' }, "Couldn't read this file"],
  [because('encrypted'), "Couldn't read this file. The file is password protected."],
  [because('eaten'), "Couldn't read this file. Something went wrong reading the file."],
])('%j is labelled %j', (status, label) => {
  expect(attachmentReadingLabel(status, false)).toBe(label)
  expect(attachmentReadingLabel(status, true)).toBe('Removed')
})

test('many files are read when none is being read any more, and none failed', () => {
  expect(pileReadingLabel([])).toBe('Removed')
  expect(pileReadingLabel([ready, { ...file, state: 'failed' }])).toBe("Couldn't read 1 file")
  expect(pileReadingLabel([ready, ready])).toBe('All read')
  expect(pileReadingLabel([ready, file, { ...file, pagesTotal: 2 }])).toBe('Reading 1 of 3')
})
