/*
 * Checks the rules for naming and opening sources as plain functions, without drawing anything.
 * The tables run one source through several functions at once, so that label, title, origin and
 * target are seen to agree. The test in between covers records that are named after a stored file,
 * with and without that file at hand.
 */
import { expect, test } from 'vitest'
import type { CitedSource, RecordSourceGroup } from '@/services/assistant'
import type { PatientFile } from '@/services/patient-files'
import { patientFileIdsOf, withPatientFileNames } from './patient-file-names'
import { citationSpotLabel, getSourceLabel, getSourceOrigin, getSourceTitle } from './source-labels'
import { resolveSourceLink } from './source-target'

const FILE_ID = '1b0c2d3e-1111-4222-8333-123456abcdef'

/**
 * A record with neutral values, of which a case overrides just what it is about. The kind
 * "document" has no origin of its own, so it reads as "Patient file".
 */
const ofRecord = (more: Partial<RecordSourceGroup>) => ({
  type: 'patient' as const,
  group: {
    key: 'ref:a1b2c3',
    ids: ['1'],
    kind: 'document',
    fileId: null,
    sessionId: null,
    patientFileId: null,
    label: null,
    name: 'Lab report',
    date: null,
    passage: null,
    pages: [],
    sections: [],
    fromLibrary: false,
    ...more,
  },
})
const web = (domain: string, title: string | null): CitedSource => ({
  type: 'web',
  page: { url: 'https://www.a.org/x', domain, title, cited: true, curated: false },
})

// The columns are the source, its label, its title and its origin. The last two cases share a name
// and differ in kind, which shows that a label drops the day for sessions alone.
test.each([
  [web('www.a.org', 'On doses'), 'a.org', 'On doses', 'a.org'],
  [web('www.a.org', null), 'a.org', 'a.org', 'a.org'],
  [
    ofRecord({ pages: [1, 2, 3, 5], sections: ['Plan'] }),
    'Lab report',
    'Lab report, pp. 1–3, 5, Plan',
    'Patient file',
  ],
  [
    ofRecord({ pages: [4], fromLibrary: true }),
    'Lab report',
    'Lab report, p. 4 (from library)',
    'Patient file',
  ],
  [ofRecord({ name: null }), 'Document (removed)', 'Document (removed)', 'Patient file'],
  [ofRecord({ kind: 'session', name: 'Visit · 2024-03-01' }), 'Visit', 'Visit · 2024-03-01', 'Session'],
  [
    ofRecord({ kind: 'chart', name: 'Visit · 2024-03-01' }),
    'Visit · 2024-03-01',
    'Visit · 2024-03-01',
    'Chart',
  ],
])('%j is called by what it is', (source, label, title, origin) => {
  expect([getSourceLabel(source), getSourceTitle(source), getSourceOrigin(source)]).toEqual([
    label,
    title,
    origin,
  ])
  expect(citationSpotLabel(source, 3)).toBe(`Sources: ${label} and 2 more`)
})

test('a stored file shows by its name, never by its id', () => {
  // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- no more of a file is read
  const file = { id: FILE_ID, name: 'Letter.pdf' } as PatientFile
  // The id is in capitals here and in small letters on the file, so the match has to ignore case.
  const label = `${FILE_ID.toUpperCase()}.pdf, p. 2`
  // The first names its file by the id in its label, the second by its own field, and the third is
  // an attachment, which keeps its label as it is.
  const sources = [
    ofRecord({ label, name: label }),
    ofRecord({ patientFileId: FILE_ID, name: 'Old name' }),
    ofRecord({ label, name: label, kind: 'attachment' }),
  ]
  const named = (files: PatientFile[]) => withPatientFileNames(sources, files).map(getSourceLabel)
  // Two records point to one file, and its id is asked for once.
  expect(patientFileIdsOf(sources)).toEqual([FILE_ID])
  expect(named([file])).toEqual(['Letter.pdf', 'Letter.pdf', label])
  // When the file is not found, a name made of an id gives way to a general one, while a readable
  // old name stays.
  expect(named([])).toEqual(['Patient file', 'Old name', label])
  expect(withPatientFileNames(sources, [file]).map((source) => resolveSourceLink(source, 7)?.type)).toEqual([
    'patientFile',
    'patientFile',
    undefined,
  ])
})

// A session opens without a patient, a chart needs one, and a document without a stored file opens
// nothing.
test.each([
  [ofRecord({ kind: 'session', sessionId: 5 }), null, { type: 'session', visitId: 5 }],
  [ofRecord({ kind: 'chart' }), 7, { type: 'chart', patientId: 7 }],
  [ofRecord({ kind: 'chart' }), null, null],
  [ofRecord({}), 7, null],
])('%j for patient %j opens %j', (source, patientId, target) => {
  expect(resolveSourceLink(source, patientId)).toEqual(target)
})
