/*
 * Gives the sources of an answer their keys and reduces them to lists without repeats. sourceKey
 * names a source as it is cited, while the merge key is coarser and lets several patient groups
 * fall together. The results are built in Maps, which keep the order of first appearance, so a
 * repeat never moves a source down the list.
 */
import type { ConnectorFileSource, WebSource } from '../messages/sources'
import { refKey } from './markers'
import { mergeRecordSourceGroups, type RecordSourceGroup } from './source-groups'

/** Something that an answer relies on. */
export type CitedSource =
  | { type: 'patient'; group: RecordSourceGroup }
  | { type: 'web'; page: WebSource }
  | { type: 'connector'; file: ConnectorFileSource }

export const connectorSourceKey = ({ url }: ConnectorFileSource) => `connector:${url}`

export function sourceKey(source: CitedSource): string {
  if (source.type === 'patient') return source.group.key
  return source.type === 'web' ? source.page.url : connectorSourceKey(source.file)
}

/** Two references may lead to one document. */
function sourceMergeKey(source: CitedSource): string {
  if (source.type !== 'patient') return sourceKey(source)
  const { fileId, kind, sessionId } = source.group
  // The file decides before the session does: kind "x" with file 4 gives "document:x:4" whatever
  // its session is. A group with neither keeps its own key and merges only with groups of that
  // key.
  if (fileId !== null) return `document:${kind}:${fileId}`
  return sessionId === null ? sourceKey(source) : `session:${sessionId}`
}

/** Each source once, for lists. */
export function mergeCitedSources(sources: readonly CitedSource[]): CitedSource[] {
  const merged = new Map<string, CitedSource>()
  for (const source of sources) {
    const key = sourceMergeKey(source)
    const known = merged.get(key)
    if (!known) merged.set(key, source)
    else if (known.type === 'patient' && source.type === 'patient') {
      // Setting a known key keeps its place in the Map. For web pages and files the first one
      // stays and later ones are dropped.
      merged.set(key, { type: 'patient', group: mergeRecordSourceGroups(known.group, source.group) })
    }
  }
  return [...merged.values()]
}

/** Each cited page once, with all places that cite it. */
export function citedWebPages(pages: readonly WebSource[]): WebSource[] {
  const cited = new Map<string, WebSource>()
  for (const page of pages) {
    if (!page.cited) continue
    const known = cited.get(page.url)
    // Places add up over the entries for one address: [a] and [b, c] become [a, b, c]. The other
    // fields come from the first cited entry, and missing positions count as none.
    const positions = [...(known?.positions ?? []), ...(page.positions ?? [])]
    cited.set(page.url, { ...(known ?? page), positions })
  }
  return [...cited.values()]
}

/** Each page once that was read and never cited. */
export function consultedWebPages(pages: readonly WebSource[]): WebSource[] {
  // An address that is cited in one entry is left out here even if another entry for it is not
  // cited.
  const cited = new Set(citedWebPages(pages).map(({ url }) => url))
  const read = new Map<string, WebSource>()
  for (const page of pages) if (!cited.has(page.url) && !read.has(page.url)) read.set(page.url, page)
  return [...read.values()]
}

/** Which page or file of a connection a marker means, by the marker's key. */
export function citationRefTargets(
  pages: readonly WebSource[],
  files: readonly ConnectorFileSource[],
): ReadonlyMap<string, string> {
  // The keys have to be made by refKey on both sides, or a marker would not find its target. Where
  // a page and a file share one, the file wins because it is set later.
  const targets = new Map<string, string>()
  for (const page of pages) if (page.ref) targets.set(refKey(page.ref), page.url)
  for (const file of files) if (file.ref) targets.set(refKey(file.ref), connectorSourceKey(file))
  return targets
}
