import { t } from '@/i18n'
import { hasPageTotal } from './reading-progress'
import { PATIENT_FILE_STATE, type PatientFileStatus } from './records'

/** What a row says of a file that isn't ready, or of one that is on its way. */
export interface FileStageLabel {
  label: string
  isFailed: boolean
}

export const patientFileFailureText = (reason: string) =>
  t([`patientFiles.failure.${reason}`, 'patientFiles.failure.unknown'])

/** Nothing for a file that is ready, or of which the backend cannot tell. */
export function getPatientFileStatusLabel(file: PatientFileStatus): FileStageLabel | undefined {
  const { state, failure, pagesRead } = file
  if (state === PATIENT_FILE_STATE.Failed) {
    const label = failure ? patientFileFailureText(failure.reason) : t('patientFiles.state.failed')
    return { label, isFailed: true }
  }
  if (state !== PATIENT_FILE_STATE.Processing) return undefined
  if (!hasPageTotal(file) || pagesRead === null) {
    return { label: t('chat.workspace.files.lifecycle.preparing'), isFailed: false }
  }
  const pages = t('patientFiles.pages', { read: pagesRead, total: file.pagesTotal })
  return { label: `${t('chat.workspace.files.lifecycle.reading')} · ${pages}`, isFailed: false }
}
