import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { fileCategoryOf, type UploadError } from '@/services/file-upload'
import { fileSizeBucket } from '@/utils/files/file-size-bucket'

const fileTypeOf = (file: File) => fileCategoryOf(file) ?? 'other'

/** How a file came into the composer. */
export type AttachmentSource = 'upload' | 'drag'

export const trackAttached = (file: File, source: AttachmentSource) =>
  track(ANALYTICS_EVENT.CHAT_FILE_ATTACHED, {
    source,
    file_type: fileTypeOf(file),
    size_bucket: fileSizeBucket(file),
  })

export const trackUploadFailed = (file: File, error: UploadError) =>
  track(ANALYTICS_EVENT.CHAT_FILE_FAILED, {
    stage: 'upload',
    reason: error.code,
    file_type: fileTypeOf(file),
  })
