import { generatedFileName } from '@/components/patient-files/generated-file-row'
import { t } from '@/i18n'
import { formatRelativeTimestamp } from '@/i18n/dates'
import { isRetryableUploadError, uploadErrorMessage, type PatientFileUpload } from '@/services/file-upload'
import {
  getPatientFileStatusLabel,
  isRetryableFileFailure,
  PATIENT_FILE_STATE,
  type FileStageLabel,
  type PatientFile,
} from '@/services/patient-files'
import type { PatientChatFile } from '@/services/patients'

export const WORKSPACE_FILTERS = ['all', 'uploaded', 'generated'] as const
export type WorkspaceFilter = (typeof WORKSPACE_FILTERS)[number]

/** One row, whatever it stands for. It offers what it has a handler for. */
export interface WorkspaceFile {
  key: string
  name: string
  mimeType?: string | null
  /** What happens to the file, or what went wrong; without it the note is shown. */
  stage?: FileStageLabel
  note?: string
  onView?: () => void
  onDownload?: () => void
  onRetry?: () => void
  onRemove?: () => void
}

type Handlers<Name extends string, File> = Record<Name, (file: File) => void>

export function fromUpload(
  item: PatientFileUpload,
  { onRetry, onRemove }: Handlers<'onRetry' | 'onRemove', string>,
): WorkspaceFile {
  const { localId, file } = item
  const isFailed = item.status === 'error'
  return {
    key: localId,
    name: file.name,
    mimeType: file.type,
    stage: { label: uploadStageText(item), isFailed },
    onRetry: isFailed && isRetryableUploadError(item.error) ? () => onRetry(localId) : undefined,
    onRemove: isFailed ? () => onRemove(localId) : undefined,
  }
}

function uploadStageText(item: PatientFileUpload) {
  if (item.status === 'error') return uploadErrorMessage(item.error)
  if (item.status === 'done') return t('chat.workspace.files.lifecycle.preparing')
  return t('chat.workspace.files.lifecycle.uploading', { percent: item.progress })
}

export function fromUploaded(
  file: PatientFile,
  today: Date,
  key: string,
  {
    onView,
    onDownload,
    onRetry,
    onRemove,
  }: Handlers<'onView' | 'onDownload' | 'onRetry' | 'onRemove', PatientFile>,
): WorkspaceFile {
  const canRetry = file.state === PATIENT_FILE_STATE.Failed && isRetryableFileFailure(file.failure)
  return {
    key,
    name: file.name,
    mimeType: file.mimeType,
    stage: getPatientFileStatusLabel(file),
    note: formatRelativeTimestamp(file.uploadedAt, today),
    onView: () => onView(file),
    onDownload: () => onDownload(file),
    onRetry: canRetry ? () => onRetry(file) : undefined,
    onRemove: () => onRemove(file),
  }
}

export function fromGenerated(
  file: PatientChatFile,
  today: Date,
  /** Uploaded files stand among them. */
  isMixed: boolean,
  { onView, onDownload }: Handlers<'onView' | 'onDownload', PatientChatFile>,
): WorkspaceFile {
  const origin = {
    source: file.chatTitle || t('chat.untitled'),
    date: formatRelativeTimestamp(file.createdAt, today),
  }
  return {
    key: `generated-${file.chatId}-${file.id}`,
    name: generatedFileName(file),
    mimeType: file.mimeType,
    note: isMixed
      ? t('chat.workspace.files.generatedMeta', origin)
      : t('chat.workspace.files.sourceMeta', origin),
    onView: () => onView(file),
    onDownload: () => onDownload(file),
  }
}
