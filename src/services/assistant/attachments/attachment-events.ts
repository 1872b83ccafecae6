import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { fileCategoryOf, type UploadError } from '@/services/file-upload'

const MEBIBYTE = 2 ** 20

const SIZE_BUCKETS: [belowMebibytes: number, name: string][] = [
  [1, 'lt_1mb'],
  [10, '1_10mb'],
  [50, '10_50mb'],
  [200, '50_200mb'],
  [Infinity, '200mb_plus'],
]

export const sizeBucketOf = (bytes: number) =>
  SIZE_BUCKETS.find(([belowMebibytes]) => bytes < belowMebibytes * MEBIBYTE)?.[1] ?? '200mb_plus'

const fileTypeOf = (file: File) => fileCategoryOf(file) ?? 'other'

/** How a file came into the composer. */
export type AttachmentSource = 'upload' | 'drag'

export const trackAttached = (file: File, source: AttachmentSource) =>
  track(ANALYTICS_EVENT.CHAT_FILE_ATTACHED, {
    source,
    file_type: fileTypeOf(file),
    size_bucket: sizeBucketOf(file.size),
  })

export const trackUploadFailed = (file: File, error: UploadError) =>
  track(ANALYTICS_EVENT.CHAT_FILE_FAILED, {
    stage: 'upload',
    reason: error.code,
    file_type: fileTypeOf(file),
  })
