import { UPLOAD_ERROR_CODE, type UploadError, type UploadItem } from '@/services/file-upload'
import { withPlainName } from '@/utils/files/file-name'
import type { ChatAttachmentUpload } from '../stream/requests'

/** What is known of an attached file once it lies in storage. */
export interface AttachedFile {
  name: string
  pageEstimate?: number
  uploadId: string
  /** It has become a file of this patient already. */
  savedOnUpload: boolean
  patientId: number | null
}

/** A file that waits in a composer. */
export interface ChatAttachmentItem {
  localId: string
  name: string
  status: UploadItem<AttachedFile>['status']
  /** Whole percents. */
  progress: number
  error?: UploadError
  pageEstimate?: number
  uploadId?: string
  saveToPatient: boolean
}

export function toAttachmentItem(item: UploadItem<AttachedFile>, saveToPatient: boolean): ChatAttachmentItem {
  const { localId, file, status, progress } = item
  return {
    localId,
    name: file.name,
    status,
    progress,
    saveToPatient,
    ...(item.status === 'error' && { error: item.error }),
    ...(item.status === 'done' && { pageEstimate: item.result.pageEstimate, uploadId: item.result.uploadId }),
  }
}

/** For files that are handed to another screen, which uploads them. */
export const toFinishedAttachments = (files: readonly File[]): ChatAttachmentItem[] =>
  files.map(withPlainName).map(({ name }, index) => ({
    localId: `${index}-${name}`,
    name,
    status: 'done',
    progress: 100,
    saveToPatient: false,
  }))

/** What goes out with the message. */
export const toAttachmentUploads = (
  items: readonly ChatAttachmentItem[],
  isPatientChat: boolean,
): ChatAttachmentUpload[] =>
  items.flatMap(({ status, name, pageEstimate, saveToPatient, uploadId }) =>
    status === 'done' && uploadId
      ? [
          {
            name,
            uploadId,
            ...(pageEstimate !== undefined && { pageEstimate }),
            ...(isPatientChat && { saveToPatient }),
          },
        ]
      : [],
  )

/** Why the files of a composer keep its message back. */
export type SendHold = 'uploading' | 'failed' | 'overLimit'

export function sendHoldOf(items: readonly ChatAttachmentItem[]): SendHold | null {
  const failed = items.filter(({ status }) => status === 'error')
  if (failed.length > 0) {
    return failed.every(({ error }) => error?.code === UPLOAD_ERROR_CODE.TooLarge) ? 'overLimit' : 'failed'
  }
  return items.some(({ status }) => status !== 'done') ? 'uploading' : null
}
