import { env } from '@/config/environment/env'
import { LANGUAGE_CODES } from '@desktop/languages'
import { TARGET_SAMPLE_RATE } from '../audio/pcm'

/** What visits and dictations ask of the speech service. */
export const COMMON_STREAM_PARAMS = {
  sample_rate: TARGET_SAMPLE_RATE,
  speech_model: env.ASSEMBLYAI_SPEECH_MODEL,
  format_turns: true,
  end_of_turn_confidence_threshold: 0.4,
  mode: 'max_accuracy',
}

/** The silence that ends a turn is left to the service: shorter ones end it at every breath, too soon to know a voice. */
const VISIT_STREAM_PARAMS = {
  ...COMMON_STREAM_PARAMS,
  language_detection: true,
  language_codes: LANGUAGE_CODES,
}

const DIARIZATION_PARAMS = {
  speaker_labels: true,
  max_speakers: 2,
  // Also before the end, which a lost connection doesn't have.
  speaker_labels_revision_interval_ms: 120_000,
}

/** The address of a new connection. It holds the token, so it is never logged. */
export function speechAddress(token: string, settings: object) {
  const address = new URL(env.SPEECH_SERVICE_URL)
  for (const [name, value] of Object.entries({ ...settings, token })) {
    address.searchParams.set(name, typeof value === 'string' ? value : JSON.stringify(value))
  }
  return address.href
}

export const visitStreamSettings = (diarize: boolean) => ({
  ...VISIT_STREAM_PARAMS,
  ...(diarize && DIARIZATION_PARAMS),
})
