import { t } from '@/i18n'
import type { ChatAttachmentItem } from '@/services/assistant'
import { uploadErrorMessage } from '@/services/file-upload'
import type { FileStageLabel } from '@/services/patient-files'

/** How far an upload is; nothing for a file that is there. */
export function pendingUploadStage({
  status,
  progress,
  error,
}: Pick<ChatAttachmentItem, 'status' | 'progress' | 'error'>): FileStageLabel | undefined {
  if (status === 'done') return undefined
  if (status === 'queued') return { label: t('patientFiles.uploads.queued'), isFailed: false }
  if (status === 'uploading') {
    return { label: t('chat.workspace.files.lifecycle.uploading', { percent: progress }), isFailed: false }
  }
  return { label: error ? uploadErrorMessage(error) : t('patientFiles.state.failed'), isFailed: true }
}
