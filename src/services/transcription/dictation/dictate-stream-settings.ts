import { LANGUAGE_CODES, type LanguageCode } from '@desktop/languages'
import { COMMON_STREAM_PARAMS } from '../speech/stream-settings'

const DICTATION_PROMPT =
  'A healthcare provider is dictating clinical text. Transcribe medical terminology, medications and dosages accurately.'

const DICTATE_STREAM_PARAMS = {
  ...COMMON_STREAM_PARAMS,
  min_turn_silence: 560,
  max_turn_silence: 1_280,
  speaker_labels: false,
  prompt: DICTATION_PROMPT,
}

export interface DictateSetup {
  /** Null to have it detected. */
  language: LanguageCode | null
  keyterms: string[]
}

export const dictateStreamSettings = ({ language, keyterms }: DictateSetup) => ({
  ...DICTATE_STREAM_PARAMS,
  language_codes: language ? [language] : LANGUAGE_CODES,
  language_detection: !language,
  ...(keyterms.length > 0 && { keyterms_prompt: keyterms }),
})
