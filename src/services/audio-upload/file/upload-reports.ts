import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { UPLOAD_REJECTION_REASON, type UploadRejectionReason } from '@/config/analytics/values'
import type { RECORDING_KIND } from '@/services/visits'
import type { AudioFileProblem } from './check-audio-file'

export type RecordingKind = (typeof RECORDING_KIND)[keyof typeof RECORDING_KIND]

const MIB = 1024 ** 2
const MINUTE_SECONDS = 60

const SIZE_BUCKETS: [below: number, bucket: string][] = [
  [MIB, 'lt_1mb'],
  [10 * MIB, '1_10mb'],
  [50 * MIB, '10_50mb'],
  [200 * MIB, '50_200mb'],
  [Infinity, '200mb_plus'],
]

const DURATION_BUCKETS: [below: number, bucket: string][] = [
  [5 * MINUTE_SECONDS, 'lt_5m'],
  [15 * MINUTE_SECONDS, '5_15m'],
  [30 * MINUTE_SECONDS, '15_30m'],
  [60 * MINUTE_SECONDS, '30_60m'],
  [Infinity, '60m_plus'],
]

const bucketOf = (value: number, buckets: [below: number, bucket: string][]) =>
  buckets.find(([below]) => value < below)?.[1] ?? ''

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
    size_bucket: bucketOf(file.size, SIZE_BUCKETS),
    duration_bucket: bucketOf(durationSeconds, DURATION_BUCKETS),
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
