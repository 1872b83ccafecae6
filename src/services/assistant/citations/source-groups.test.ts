import { describe, expect, test } from 'vitest'
import type { CitedSource } from './cited-sources'
import { mergeCitedSources } from './cited-sources'
import { findRecordSource, sourceName, type CitationSource } from './record-sources'
import { groupRecordSources, pageRanges } from './source-groups'

const source = (more: Partial<CitationSource>): CitationSource => ({
  id: 's1',
  kind: 'document',
  ref: null,
  fileId: 7,
  sessionId: null,
  patientFileId: null,
  label: 'Report',
  date: null,
  passage: null,
  pageStart: null,
  pageEnd: null,
  sectionPath: null,
  fromLibrary: false,
  ...more,
})

test.each([
  [{ label: 'Report, p. 4', pageStart: 4 }, 'Report'],
  [{ label: 'Report, p. 4–6', pageStart: 4, pageEnd: 6 }, 'Report'],
  [{ label: 'Report, Findings', sectionPath: 'Findings' }, 'Report'],
  [{ label: 'Follow-up, pp. 2–3', kind: 'session' }, 'Follow-up'],
  [{ label: 'Letter, pp. 2–3' }, 'Letter, pp. 2–3'],
  [{ label: null }, null],
])('the name of a source leaves its pages out: %j', (more, name) => {
  expect(sourceName(source(more))).toBe(name)
})

test('sources of one document are one group with all its pages', () => {
  const groups = groupRecordSources([
    source({ id: 'a', label: null, pageStart: 5, passage: 'First' }),
    source({ id: 'b', pageStart: 2, pageEnd: 3 }),
    source({ id: 'c', sectionPath: 'Plan', fromLibrary: true }),
    source({ id: 'd', kind: 'chart', fileId: null, pageStart: 1 }),
  ])
  expect(groups).toMatchObject([
    {
      key: 'file:7',
      ids: ['a', 'b', 'c'],
      name: 'Report',
      passage: 'First',
      pages: [2, 3, 5],
      sections: ['Plan'],
      fromLibrary: true,
    },
    { key: 'source:d', ids: ['d'], pages: [] },
  ])
})

test('pages in a row are a range', () => {
  expect(pageRanges([1, 2, 3, 5, 7, 8])).toBe('1–3, 5, 7–8')
})

describe('a list of sources', () => {
  const cited = (more: Partial<CitationSource>): CitedSource[] =>
    groupRecordSources([source(more)]).map((group) => ({ type: 'patient', group }))

  test('holds a document once, under whatever references', () => {
    const merged = mergeCitedSources([
      ...cited({ id: 'a', ref: 'aaaaaa', pageStart: 4, passage: 'One' }),
      ...cited({ id: 'b', ref: 'bbbbbb', pageStart: 2, passage: 'Two' }),
      ...cited({ id: 'c', ref: 'cccccc', kind: 'attachment' }),
    ])
    expect(merged).toMatchObject([
      { group: { key: 'ref:aaaaaa', ids: ['a', 'b'], pages: [2, 4], passage: null } },
      { group: { ids: ['c'] } },
    ])
  })
})

test.each(['s2', ' [ABC123] ', '9'])('a block names its source as %j', (id) => {
  const wanted = source({ id: 's2', ref: 'abc123', fileId: 9 })
  expect(findRecordSource([source({}), wanted], id)).toBe(wanted)
})
