/*
 * Decides what a source opens, as a value that a caller can act on or test for null.
 */
import { SOURCE_GROUP_KIND } from '@/services/assistant'
import type { PatientFile } from '@/services/patient-files'
import type { NamedSource } from './patient-file-names'

/** What opens with a source. */
export type SourceTarget =
  | { type: 'url'; url: string }
  | { type: 'session'; visitId: number }
  | { type: 'chart'; patientId: number }
  | { type: 'patientFile'; patientId: number; file: PatientFile }

/** Null when nothing can be opened. */
export function resolveSourceLink(source: NamedSource, patientId: number | null): SourceTarget | null {
  if (source.type === 'web') return { type: 'url', url: source.page.url }
  if (source.type === 'connector') return { type: 'url', url: source.file.url }
  const { kind, sessionId } = source.group
  // Comes before the check for a patient, because a session is found by its own id. A session
  // without an id falls through and may still open as a file.
  if (kind === SOURCE_GROUP_KIND.session && sessionId !== null) return { type: 'session', visitId: sessionId }
  if (patientId === null) return null
  if (kind === SOURCE_GROUP_KIND.chart) return { type: 'chart', patientId }
  // The file is there only if the source was matched with one beforehand.
  return source.patientFile ? { type: 'patientFile', patientId, file: source.patientFile } : null
}
