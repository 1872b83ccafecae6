import type { CitedSource } from '@/services/assistant'
import { usePatientFilesByIds } from '@/services/patient-files'
import { patientFileIdsOf, withPatientFileNames, type NamedSource } from './patient-file-names'
import { useSourceOpener } from './source-opener'

/** The sources under the names of the patient's files. Without a patient no file is looked up. */
export function useNamedSources(sources: readonly CitedSource[]): readonly NamedSource[] {
  const { patientId } = useSourceOpener()
  const fileIds = patientId === null ? [] : patientFileIdsOf(sources)
  const files = usePatientFilesByIds(patientId ?? 0, fileIds)
  return withPatientFileNames(sources, files)
}
