import { t } from '@/i18n'
import { SOURCE_GROUP_KIND, type CitedSource, type RecordSourceGroup } from '@/services/assistant'
import type { PatientFile } from '@/services/patient-files'

/** A source, with the file of the patient that it means. */
export type NamedSource = CitedSource & { patientFile?: PatientFile }

/** The backend labels some stored files by their id: "1b0c…-….pdf". */
const FILE_LABEL_PATTERN = /^([\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12})\.[\da-z]+\b/i

const idInLabel = ({ label }: RecordSourceGroup) => FILE_LABEL_PATTERN.exec(label ?? '')?.[1]?.toLowerCase()

function patientFileIdOf(source: CitedSource): string | undefined {
  if (source.type !== 'patient') return undefined
  const { group } = source
  if (group.patientFileId) return group.patientFileId.toLowerCase()
  return group.kind === SOURCE_GROUP_KIND.attachment ? undefined : idInLabel(group)
}

export const patientFileIdsOf = (sources: readonly CitedSource[]): string[] => [
  ...new Set(sources.flatMap((source) => patientFileIdOf(source) ?? [])),
]

/** Names the sources after the files that were found; an id is never shown as a name. */
export const withPatientFileNames = (
  sources: readonly CitedSource[],
  files: readonly PatientFile[],
): NamedSource[] =>
  sources.map((source) => {
    const fileId = patientFileIdOf(source)
    if (fileId === undefined || source.type !== 'patient') return source
    const { group } = source
    const patientFile = files.find(({ id }) => id.toLowerCase() === fileId)
    const name = patientFile?.name ?? (idInLabel(group) ? t('chat.citations.patientFile') : group.name)
    return { ...source, group: { ...group, name }, patientFile }
  })
