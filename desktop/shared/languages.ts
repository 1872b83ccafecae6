/** The languages that are heard in sessions and dictations, and that notes are written in. */
export const LANGUAGE_CODE = { English: 'en', Spanish: 'es' } as const
export type LanguageCode = (typeof LANGUAGE_CODE)[keyof typeof LANGUAGE_CODE]

/** In English: "English and Spanish", or "English or Spanish". */
export const listLanguages = (type: 'conjunction' | 'disjunction') =>
  new Intl.ListFormat('en', { type }).format(Object.keys(LANGUAGE_CODE))

export const LANGUAGE_CODES = Object.values(LANGUAGE_CODE)
export const isLanguageCode = (value: unknown): value is LanguageCode =>
  LANGUAGE_CODES.some((code) => code === value)
