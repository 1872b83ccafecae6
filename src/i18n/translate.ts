import { createInstance } from 'i18next'
import { initReactI18next } from 'react-i18next'
import { GUEST_TEXTS } from './locales/en-guest'
import { listLanguages } from '@desktop/languages'
import type { TextKey } from './text-key'

/** What the placeholders of a text receive, by name; a number as `count` also chooses the plural form. */
export type TextValues = Record<string, string | number | undefined>

/**
 * A list names the texts to try in order. Only its last key must exist, so that a reason
 * that the backend invents tomorrow still has something to show.
 */
export type Translate = (
  key: TextKey | [...tried: string[], fallback: TextKey],
  values?: TextValues,
) => string

// The screens always show English: nothing changes the language after this.
export const LANGUAGE = 'en'

const RIGHT_TO_LEFT = /[\u0590-\u08FF\uFB1D-\uFDFF\uFE70-\uFEFC]/

/** An Arabic or Hebrew name keeps to its place: else it draws the figures beside it over to its other side. */
const isolate = (value: string) => (RIGHT_TO_LEFT.test(value) ? `\u2068${value}\u2069` : value)

export const texts = createInstance()

void texts.use(initReactI18next).init({
  lng: LANGUAGE,
  fallbackLng: LANGUAGE,
  resources: { en: { translation: GUEST_TEXTS } },
  initAsync: false,
  nsSeparator: false,
  interpolation: {
    prefix: '{',
    suffix: '}',
    escapeValue: true,
    escape: isolate,
    defaultVariables: {
      allLanguages: listLanguages('conjunction'),
      anyLanguage: listLanguages('disjunction'),
    },
  },
  returnedObjectHandler: (key) => key,
})

export const t: Translate = (key, values) => texts.t(key, values)
