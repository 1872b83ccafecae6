import { refKey } from './markers'
import { sourceName, sourcePages, type CitationSource } from './record-sources'

/** What of the record an answer cites as one: a document, a session or a reference. */
export interface RecordSourceGroup extends Pick<
  CitationSource,
  'kind' | 'fileId' | 'sessionId' | 'patientFileId' | 'label' | 'date' | 'passage' | 'fromLibrary'
> {
  key: string
  ids: string[]
  name: string | null
  /** In ascending order. */
  pages: number[]
  sections: string[]
}

export function groupRecordSources(sources: readonly CitationSource[]): RecordSourceGroup[] {
  const groups = new Map<string, RecordSourceGroup>()
  for (const source of sources) {
    const key = sourceGroupKey(source)
    const known = groups.get(key)
    const group = groupOf(key, source)
    groups.set(key, known ? { ...united(known, group), name: known.name ?? group.name } : group)
  }
  return [...groups.values()]
}

export function sourceGroupKey({ ref, fileId, id }: CitationSource): string {
  if (ref !== null) return refKey(ref)
  return fileId === null ? `source:${id}` : `file:${fileId}`
}

const groupOf = (key: string, source: CitationSource): RecordSourceGroup => ({
  key,
  ids: [source.id],
  kind: source.kind,
  fileId: source.fileId,
  sessionId: source.sessionId,
  patientFileId: source.patientFileId,
  label: source.label,
  name: sourceName(source),
  date: source.date,
  passage: source.passage,
  pages: sourcePages(source),
  sections: source.pageStart === null && source.sectionPath ? [source.sectionPath] : [],
  fromLibrary: source.fromLibrary,
})

const united = (a: RecordSourceGroup, b: RecordSourceGroup): RecordSourceGroup => ({
  ...a,
  ids: [...a.ids, ...b.ids],
  pages: [...new Set([...a.pages, ...b.pages])].toSorted((x, y) => x - y),
  sections: [...new Set([...a.sections, ...b.sections])],
  fromLibrary: a.fromLibrary || b.fromLibrary,
})

/** Two references to one document: no single passage speaks for both. */
export const mergeRecordSourceGroups = (a: RecordSourceGroup, b: RecordSourceGroup): RecordSourceGroup => ({
  ...united(a, b),
  passage: null,
})

/** "1–3, 5" */
export function pageRanges(pages: readonly number[]): string {
  const runs: { first: number; last: number }[] = []
  for (const page of pages) {
    const run = runs.at(-1)
    if (run?.last === page - 1) run.last = page
    else runs.push({ first: page, last: page })
  }
  return runs.map(({ first, last }) => (first === last ? `${first}` : `${first}–${last}`)).join(', ')
}
