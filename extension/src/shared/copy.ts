import browserExtension from '@/i18n/locales/en/browserExtension.json'
import micSetup from '@/i18n/locales/en/micSetup.json'
import newVisit from '@/i18n/locales/en/newVisit.json'
import notch from '@/i18n/locales/en/notch.json'
import patientAudio from '@/i18n/locales/en/patientAudio.json'
import reminders from '@/i18n/locales/en/reminders.json'
import sidebar from '@/i18n/locales/en/sidebar.json'
import visits from '@/i18n/locales/en/visits.json'
import widget from '@/i18n/locales/en/widget.json'
import type { CopyKey } from './copy-keys'

// The extension shows the web application's own words, compiled into each of its scripts. They are set as plain
// text, so nothing is escaped.

type Texts = { [name: string]: string | Texts }

const TEXTS: Texts = {
  browserExtension,
  micSetup,
  newVisit,
  notch,
  patientAudio,
  reminders,
  sidebar,
  visits,
  widget,
}

/** Null where the key names no text. */
export function lookupCopy(key: string): string | null {
  let found: string | Texts | undefined = TEXTS
  for (const name of key.split('.')) {
    found = typeof found === 'object' && Object.hasOwn(found, name) ? found[name] : undefined
  }
  return typeof found === 'string' ? found : null
}

/** A placeholder without a value stays as it is written. */
export function copy(key: CopyKey, values: Readonly<Record<string, string | number>> = {}): string {
  return (lookupCopy(key) ?? key).replace(/\{(\w+)\}/g, (placeholder, name: string) =>
    Object.hasOwn(values, name) ? String(values[name]) : placeholder,
  )
}
