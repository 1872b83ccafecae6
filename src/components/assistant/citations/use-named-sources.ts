import type { CitedSource } from '@/services/assistant'
import { usePatientFilesByIds, type PatientFile } from '@/services/patient-files'
import { patientFileIdsOf, withPatientFileNames, type NamedSource } from './patient-file-names'
import { useSourceOpener } from './source-opener'

/** The same list each time, so that nothing is drawn again. */
const NO_FILES: PatientFile[] = []

/** The sources under the names of the patient's files. Without a patient no file is looked up. */
export function useNamedSources(sources: readonly CitedSource[]): readonly NamedSource[] {
  const { patientId } = useSourceOpener()
  const fileIds = patientId === null ? [] : patientFileIdsOf(sources)
  const found = usePatientFilesByIds(patientId ?? 0, fileIds)
  const files = fileIds.length === 0 ? NO_FILES : found
  return withPatientFileNames(sources, files)
}
