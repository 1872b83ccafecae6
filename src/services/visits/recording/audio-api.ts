import { readRecord, type ReadOptions } from '@/config/backend/answers'
import { apiClient, isApiClientError, REPEATABLE } from '@/config/backend/api'
import { apiErrorCode } from '@/config/backend/api-error-code'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { audioPartSchema, audioPartUploadSchema, type AudioPartUpload } from './audio-parts'
import { visitDetailSchema, type VisitDetail } from '../visit-detail'

/** Settings of the one queue that sends recorded audio. */
export const AUDIO_UPLOAD_QUEUE_CONFIG = { maxPieceBytes: 256 * 1024 }

/** The same `clientId` always gives the same part, so the call may be repeated. */
export const openAudioPart = (
  visitId: number,
  clientId: string,
  options?: ReadOptions,
): Promise<AudioPartUpload> =>
  readRecord(
    audioPartUploadSchema,
    apiClient.post(`visits/${visitId}/audio/parts`, { client_id: clientId }, options),
  )

export const finishAudioPart = (visitId: number, partId: number, options?: ReadOptions) =>
  readRecord(
    audioPartSchema,
    apiClient.post(`visits/${visitId}/audio/parts/${partId}/finish`, undefined, options),
  )

/** Nothing more will come: the backend may begin to transcribe. */
export const completeVisitAudio = (visitId: number): Promise<VisitDetail> =>
  readRecord(visitDetailSchema, apiClient.post(`visits/${visitId}/audio/complete`, undefined, REPEATABLE))

export interface AudioFile {
  durationSeconds: number
  extension: string
  sizeBytes: number
}

/** Opens the upload of a whole file. */
export const openAudioFileUpload = (
  visitId: number,
  file: AudioFile,
  options?: ReadOptions,
): Promise<AudioPartUpload> => {
  const body = toSnakeCaseKeys({ ...file, clientId: crypto.randomUUID() })
  return readRecord(
    audioPartUploadSchema,
    apiClient.post(`visits/${visitId}/audio/file`, body, { ...options, ...REPEATABLE }),
  )
}

export type AudioUploadOutcome = 'settled' | 'rejected' | 'retry'

const REFUSALS = new Set([
  'audio_part_not_uploaded',
  'audio_upload_closed',
  'too_many_audio_parts',
  'audio_part_discarded',
  'audio_expired',
  'not_prerecorded_visit',
])

/**
 * What a failed call means for the recording that waits: it is already there (`settled`), the backend will
 * never take it (`rejected`), or another try may help. A deleted visit takes no audio either; but a 404 without a
 * code comes from something between here and the backend, and recorded words are not dropped for that.
 */
export function classifyAudioUploadError(error: unknown): AudioUploadOutcome {
  if (!isApiClientError(error) || !error.response) return 'retry'
  const { status } = error.response
  const code = apiErrorCode(error)
  if (code === 'audio_part_finished') return 'settled'
  const isRefused = status === 422 || (code !== null && (status === 404 || REFUSALS.has(code)))
  return isRefused ? 'rejected' : 'retry'
}
