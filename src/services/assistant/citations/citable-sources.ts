import type { MessageSources, WebSource } from '../messages/sources'
import { citationRefTargets, citedWebPages, sourceKey, type CitedSource } from './cited-sources'
import type { CitationEvent } from './markers'
import { citedRecordSources, usesSourceRefs, type CitationSource } from './record-sources'
import { groupRecordSources, type RecordSourceGroup } from './source-groups'

/** All that the texts of an answer may cite. */
export interface CitableSources {
  recordSources: readonly CitationSource[]
  groupsBySourceId: ReadonlyMap<string, RecordSourceGroup>
  groups: readonly RecordSourceGroup[]
  pages: readonly WebSource[]
  /** By key, in the order in which they are listed. */
  byKey: ReadonlyMap<string, CitedSource>
  /** The key of the page or file that a marker means, by the marker's own key. */
  refTargets: ReadonlyMap<string, string>
  /** Whether brackets in the texts may be markers. */
  isReadingMarkers: boolean
}

/** A growing answer is read anew with each word; its sources, and what is drawn of them, stay the same. */
const read = new WeakMap<MessageSources, CitableSources>()
let nothing: CitableSources | undefined

export function citableSources(sources: MessageSources | null): CitableSources {
  if (!sources) return (nothing ??= readSources(null))
  const citable = read.get(sources) ?? readSources(sources)
  read.set(sources, citable)
  return citable
}

function readSources(sources: MessageSources | null): CitableSources {
  const recordSources = citedRecordSources(sources)
  const webSources = sources?.web.filter(({ cited }) => cited) ?? []
  const files = sources?.connectorFiles?.filter(({ ref }) => ref) ?? []
  const groups = groupRecordSources(recordSources)
  const pages = citedWebPages(webSources)
  const all: CitedSource[] = [
    ...groups.map((group) => ({ type: 'patient' as const, group })),
    ...pages.map((page) => ({ type: 'web' as const, page })),
    ...files.map((file) => ({ type: 'connector' as const, file })),
  ]
  return {
    recordSources,
    groupsBySourceId: new Map(groups.flatMap((group) => group.ids.map((id) => [id, group]))),
    groups,
    pages,
    byKey: new Map(all.map((source) => [sourceKey(source), source])),
    refTargets: citationRefTargets(webSources, files),
    isReadingMarkers: usesSourceRefs(recordSources),
  }
}

const PLAIN_NUMBER = /^ref:\d+$/

/** A number in brackets that names no source is what it looks like: the number of a record. */
export const isNumberOfRecord = ({ key }: CitationEvent, { byKey }: Pick<CitableSources, 'byKey'>) =>
  PLAIN_NUMBER.test(key) && !byKey.has(key)
