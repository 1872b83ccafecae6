import { toast } from 'sonner'
import { t } from '@/i18n'
import { invalidatePatientFiles, patientFilesApi } from '@/services/patient-files'
import type { AttachedFile } from './attachment-item'

/** An attachment that is taken back must not stay with the patient. */
export function dropSavedCopy({ savedOnUpload, patientId, uploadId }: AttachedFile) {
  if (!savedOnUpload || patientId === null) return
  patientFilesApi
    .discard({ patientId, fileId: uploadId })
    .then(invalidatePatientFiles)
    .catch(() => toast.error(t('common.requestError')))
}
