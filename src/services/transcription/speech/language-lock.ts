export const LANGUAGE_LOCK_TURNS = 3
const LANGUAGE_LOCK_MIN_CONFIDENCE = 0.7
const LANGUAGE_LOCK_MIN_SHARE = 0.6

export interface LanguageSample {
  text: string
  languageCode?: string
  languageConfidence?: number
}

/** The language in which most was said for sure; undefined while none leads clearly. */
export function pickLockedLanguage(samples: readonly LanguageSample[]) {
  const lengths = new Map<string, number>()
  for (const { text, languageCode, languageConfidence = 0 } of samples) {
    if (!languageCode || languageConfidence < LANGUAGE_LOCK_MIN_CONFIDENCE) continue
    lengths.set(languageCode, (lengths.get(languageCode) ?? 0) + text.length)
  }
  const total = [...lengths.values()].reduce((sum, length) => sum + length, 0)
  const leading = [...lengths].find(([, length]) => length >= total * LANGUAGE_LOCK_MIN_SHARE)
  return leading?.[0]
}
