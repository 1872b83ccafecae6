import type { CitationSource, RecordSourceGroup } from '@/services/assistant'

/** What blocks need of the answer around them. */
export interface BlockContext {
  /** Null for a chat that is yet to be made. */
  chatId: number | null
  /** By the id of a source. */
  sourceGroups: ReadonlyMap<string, RecordSourceGroup>
  sources: readonly CitationSource[]
}
