import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { UPLOAD_REJECTION_REASON, type UploadRejectionReason } from '@/config/analytics/values'
import type { RECORDING_KIND } from '@/services/visits'
import { fileSizeBucket } from '@/utils/files/file-size-bucket'
import type { AudioFileProblem } from './check-audio-file'

export type RecordingKind = (typeof RECORDING_KIND)[keyof typeof RECORDING_KIND]

const DURATIONS: [belowMinutes: number, bucket: string][] = [
  [5, 'lt_5m'],
  [15, '5_15m'],
  [30, '15_30m'],
  [60, '30_60m'],
]
const durationBucket = (seconds: number) =>
  DURATIONS.find(([belowMinutes]) => seconds < belowMinutes * 60)?.[1] ?? '60m_plus'

interface StartedUpload {
  file: File
  durationSeconds: number
  isReplace: boolean
  recordingKind?: RecordingKind
}

export const trackRecordingUploadStarted = ({
  file,
  durationSeconds,
  isReplace,
  recordingKind,
}: StartedUpload) =>
  track(ANALYTICS_EVENT.RECORDING_UPLOAD_STARTED, {
    ...(recordingKind && { recording_kind: recordingKind }),
    size_bucket: fileSizeBucket(file),
    duration_bucket: durationBucket(durationSeconds),
    is_replace: isReplace,
  })

const REJECTION_REASONS: Record<AudioFileProblem | 'future_date', UploadRejectionReason> = {
  format: UPLOAD_REJECTION_REASON.FORMAT,
  tooLarge: UPLOAD_REJECTION_REASON.SIZE,
  unreadable: UPLOAD_REJECTION_REASON.UNREADABLE,
  video: UPLOAD_REJECTION_REASON.VIDEO,
  tooLong: UPLOAD_REJECTION_REASON.DURATION,
  future_date: UPLOAD_REJECTION_REASON.FUTURE_DATE,
}

export const trackRecordingUploadRejected = (problem: AudioFileProblem | 'future_date') =>
  track(ANALYTICS_EVENT.RECORDING_UPLOAD_REJECTED, { reason: REJECTION_REASONS[problem] })
