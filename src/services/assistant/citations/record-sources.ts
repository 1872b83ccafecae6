import { SOURCE_GROUP_KIND, type MessageSources, type RecordSource } from '../messages/sources'

/** A part of the patient's record that an answer cites or has read. */
export interface CitationSource {
  id: string
  /** One of `SOURCE_GROUP_KIND`; any other is a file of the patient. */
  kind: string
  /** What stands in the brackets of its markers. */
  ref: string | null
  /** The cited document. */
  fileId: number | string | null
  sessionId: number | null
  patientFileId: string | null
  label: string | null
  date: string | null
  passage: string | null
  pageStart: number | null
  pageEnd: number | null
  sectionPath: string | null
  fromLibrary: boolean
}

export const toCitationSource = (source: RecordSource): CitationSource => ({
  id: source.id,
  kind: source.kind,
  ref: source.ref ?? null,
  fileId: source.documentId,
  sessionId: source.sessionId,
  patientFileId: source.fileId ?? null,
  label: source.label || null,
  date: source.date,
  passage: source.passage ?? null,
  pageStart: source.pageStart,
  pageEnd: source.pageEnd,
  sectionPath: source.sectionPath ?? null,
  fromLibrary: false,
})

export const citedRecordSources = (sources: MessageSources | null): CitationSource[] =>
  !sources || sources.none ? [] : sources.sources.map(toCitationSource)

export const consultedRecordSources = (sources: MessageSources | null): CitationSource[] =>
  (sources?.consulted ?? []).map(toCitationSource)

/** Without a reference on every source, nobody knows what brackets in the text mean: they stay as written. */
export const usesSourceRefs = (sources: readonly CitationSource[]) => sources.every(({ ref }) => ref !== null)

const WHOLE_RECORD_KINDS = new Set<string>([
  SOURCE_GROUP_KIND.chart,
  SOURCE_GROUP_KIND.dataFile,
  SOURCE_GROUP_KIND.session,
])

/** Such a record is cited as a whole, never by page. */
const isWholeRecordKind = ({ kind }: CitationSource) => WHOLE_RECORD_KINDS.has(kind)

const PAGE_SUFFIX = /, pp?\. \d+(?:[-–]\d+)?$/

/** The label without the pages that the backend writes behind it. */
export function sourceName(source: CitationSource): string | null {
  const { label } = source
  if (label === null) return null
  const pages = pageLabel(source)
  if (pages && label.endsWith(`, ${pages}`)) return label.slice(0, -`, ${pages}`.length)
  return isWholeRecordKind(source) ? label.replace(PAGE_SUFFIX, '') : label
}

/** For a place that shows one source alone. */
export const sourceDisplayLabel = (source: CitationSource): string | null =>
  isWholeRecordKind(source) ? sourceName(source) : source.label

function pageLabel({ pageStart, pageEnd, sectionPath }: CitationSource): string {
  if (pageStart === null) return sectionPath ?? ''
  return pageEnd === null || pageEnd === pageStart ? `p. ${pageStart}` : `p. ${pageStart}–${pageEnd}`
}

export function sourcePages(source: CitationSource): number[] {
  const { pageStart, pageEnd } = source
  if (pageStart === null || isWholeRecordKind(source)) return []
  const last = Math.max(pageStart, pageEnd ?? pageStart)
  return Array.from({ length: last - pageStart + 1 }, (_, index) => pageStart + index)
}

/** A block names its source by id, by reference with or without brackets, or by document. */
export function findRecordSource(
  sources: readonly CitationSource[],
  id: string | null | undefined,
): CitationSource | undefined {
  if (!id) return undefined
  const ref = id
    .trim()
    .replace(/^\[|\]$/g, '')
    .toLowerCase()
  return (
    sources.find((source) => source.id === id) ??
    sources.find((source) => source.ref?.toLowerCase() === ref) ??
    sources.find(({ fileId }) => fileId !== null && String(fileId) === id)
  )
}
