import { env } from '@/config/environment/env'
import { TARGET_SAMPLE_RATE } from '../audio/pcm'

const SPEECH_STREAM_PARAMS = {
  sample_rate: TARGET_SAMPLE_RATE,
  speech_model: env.ASSEMBLYAI_SPEECH_MODEL,
  format_turns: true,
  min_turn_silence: 160,
  max_turn_silence: 400,
  end_of_turn_confidence_threshold: 0.4,
  language_detection: true,
  mode: 'max_accuracy',
  language_codes: ['en', 'es'],
}

const DIARIZATION_PARAMS = { speaker_labels: true, max_speakers: 2 }

/** The address of a new connection. It holds the token, so it is never logged. */
export function speechAddress(token: string, diarize: boolean) {
  const address = new URL(env.SPEECH_SERVICE_URL)
  const settings = { ...buildStreamSettings(diarize), token }
  for (const [name, value] of Object.entries(settings)) {
    address.searchParams.set(name, typeof value === 'string' ? value : JSON.stringify(value))
  }
  return address.href
}

const buildStreamSettings = (diarize: boolean) => ({
  ...SPEECH_STREAM_PARAMS,
  ...(diarize && DIARIZATION_PARAMS),
})
