import type { ReadOptions } from '@/config/backend/answers'
import type { AudioPartUpload, classifyAudioUploadError } from '@/services/visits'
import { withTimeLimit } from '@/utils/waiting'

/** All calls may be repeated, so one without an answer need not hold up the rest. */
const CALL_TIMEOUT_MS = 120_000

export interface AudioUploadApi {
  /** The same client id always gives the same part. */
  startPart: (visitId: number, clientId: string, options?: ReadOptions) => Promise<AudioPartUpload>
  finishPart: (visitId: number, partId: number) => Promise<unknown>
  completeAudio: (visitId: number) => Promise<unknown>
  isVisitOver: (visitId: number) => Promise<boolean>
  /** What a failure of these calls means for the audio. */
  outcomeOf: typeof classifyAudioUploadError
}

type Asked<Answer> =
  | { outcome: 'done'; answer: Answer; error?: undefined }
  | { outcome: 'settled'; error: unknown }
  | { outcome: 'rejected'; error: unknown }

/** Throws only what may succeed later. */
export async function ask<Answer>(api: AudioUploadApi, call: Promise<Answer>): Promise<Asked<Answer>> {
  try {
    return {
      outcome: 'done',
      answer: await withTimeLimit(call, CALL_TIMEOUT_MS, 'The backend did not answer'),
    }
  } catch (error) {
    const outcome = api.outcomeOf(error)
    if (outcome === 'retry') throw error
    return { outcome, error }
  }
}
