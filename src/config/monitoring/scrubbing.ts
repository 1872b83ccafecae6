import { hideInstalledFolder, hideSecretParts } from '@/utils/sanitize-route'

/** Decides which values may leave the page with an error report, and takes out the others. */

export const FILTERED = '[Filtered]'

const SENSITIVE_KEYS = [
  'password',
  'token',
  'secret',
  'authorization',
  'cookie',
  'csrf',
  'email',
  'username',
  'name',
  'first_name',
  'last_name',
  'phone',
  'address',
  'dob',
  'date_of_birth',
  'patient_name',
  'mrn',
  'transcript',
  'transcription',
  'diagnosis',
  'personal_notes',
  'search_text',
  'prompt',
  'title',
  'calendar_name',
  'summary',
  'meet_url',
]

const SENSITIVE_VALUE_PATTERNS = [
  /\b[A-Za-z0-9._%+-]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,}\b/, // e-mail address
  /\b\d{3}[-.]?\d{3}[-.]?\d{4}\b/, // telephone number
  /\b\d{3}-\d{2}-\d{4}\b/, // social security number
]

/** A longer text may be a transcript or a note, whatever its key says. */
const LONG_VALUE_LIMIT = 1000

/** `patientName`, `patient-name` and `Patient.Name` are one key. */
const normalizeKey = (key: string) =>
  key
    .replace(/([a-z\d])([A-Z])/g, '$1_$2')
    .replace(/[-.]/g, '_')
    .toLowerCase()

export function isSensitiveKey(key: string) {
  const normalized = normalizeKey(key)
  return SENSITIVE_KEYS.some((sensitive) => normalized === sensitive || normalized.endsWith(`_${sensitive}`))
}

export const isSensitiveValue = (text: string) =>
  text.length > LONG_VALUE_LIMIT || SENSITIVE_VALUE_PATTERNS.some((pattern) => pattern.test(text))

export const scrubText = (text: string) => (isSensitiveValue(text) ? FILTERED : filterAddresses(text))

/** Libraries note addresses under ever new keys, and inside of sentences. */
const filterAddresses = (text: string) =>
  hideInstalledFolder(text).replace(/\w+:\/\/[^\s"')]+/g, filterUrlQuery)

export function filterUrlQuery(address: string) {
  const [path = '', ...query] = address.split('?')
  const safePath = hideSecretParts(path)
  return query.length > 0 ? `${safePath}?${FILTERED}` : safePath
}

/** Any value, however deep. `testsKeys` is off where a library names its own harmless fields. */
export function scrubValue(value: unknown, testsKeys: boolean): unknown {
  if (typeof value === 'string') return scrubText(value)
  if (Array.isArray(value)) return value.map((item) => scrubValue(item, testsKeys))
  return typeof value === 'object' && value !== null ? scrubRecord(value, testsKeys) : value
}

export const scrubRecord = (record: object, testsKeys: boolean) =>
  mapEntries(record, (entry, key) =>
    testsKeys && isSensitiveKey(key) ? FILTERED : scrubValue(entry, testsKeys),
  )

/** What a trace notes about one request or one page. */
export const scrubSpanData = (data: object) =>
  mapEntries(data, (entry, key) => {
    const normalized = normalizeKey(key)
    if (normalized.endsWith('_query')) return FILTERED
    if (typeof entry !== 'string') return entry
    return normalized.includes('url') ? filterUrlQuery(entry) : hideElementTexts(filterAddresses(entry))
  })

/** Traces and clicks name an element by its attributes: `button[aria-label="Open Ana's record"]`. */
export const hideElementTexts = (selector: string) =>
  selector.replace(/\[(aria-label|title|alt)=".*?"\]/g, '[$1]')

export const mapEntries = (record: object, change: (entry: unknown, key: string) => unknown) =>
  Object.fromEntries(Object.entries(record).map(([key, entry]) => [key, change(entry, key)]))
