/**
 * The backend writes snake_case, the screens camelCase. Every key is converted, also one that is data (an
 * identifier, the label of a chart); such answers are asked for with `skipCamelKeys` and converted by their reader.
 */

export const toCamelCaseKeys = (value: unknown): unknown => convertKeys(value, camelCaseKey)

/** What stands under one of these keys, named as the backend writes them, stays exactly as it was sent. */
export const camelizeKeysExcept = (value: unknown, untouchedKeys: readonly string[]): unknown =>
  convertKeys(value, camelCaseKey, untouchedKeys)

export const toSnakeCaseKeys = (value: unknown): unknown => convertKeys(value, snakeCaseKey)

export const camelCaseKey = remembered((key) => {
  const name = wordsOf(key)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .join('')
  return name.charAt(0).toLowerCase() + name.slice(1)
})

const snakeCaseKey = remembered((key) => wordsOf(key).join('_').toLowerCase())

/** Texts, numbers, dates, files and the like stay as they are. */
function convertKeys(
  value: unknown,
  convert: (key: string) => string,
  untouchedKeys: readonly string[] = [],
): unknown {
  if (Array.isArray(value)) return value.map((item) => convertKeys(item, convert, untouchedKeys))
  if (!isRecord(value)) return value
  const converted: Record<string, unknown> = {}
  // Inherited fields count too: class instances are sent as what they show.
  // oxlint-disable-next-line guard-for-in
  for (const key in value) {
    converted[convert(key)] = untouchedKeys.includes(key)
      ? value[key]
      : convertKeys(value[key], convert, untouchedKeys)
  }
  return converted
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && Object.prototype.toString.call(value) === '[object Object]'

/** A letter beside a digit begins a new word, and so do a capital and anything outside ASCII. */
function wordsOf(key: string): string[] {
  return key
    .replaceAll("'", '')
    .replace(/[[\]{}()|/\-\\ _.]/g, ' ')
    .replace(/(?<=[a-z])(?=\d)|(?<=\d)(?=[a-z])/gi, ' ')
    .replace(/(?<=[a-z\d])(?=[^a-z\d_\-./'])|(?<=[^a-z\d_\-./'])(?=[a-z\d])/gi, ' ')
    .replace(/(?<=[a-z])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])/g, ' ')
    .trim()
    .split(/\s+/)
}

const MAX_REMEMBERED_KEYS = 5_000

/** Field names repeat in every record. Keys that are data do not, so the memory starts anew when it is full. */
function remembered(convert: (key: string) => string) {
  const names = new Map<string, string>()
  return (key: string): string => {
    const known = names.get(key)
    if (known !== undefined) return known
    if (names.size >= MAX_REMEMBERED_KEYS) names.clear()
    const name = convert(key)
    names.set(key, name)
    return name
  }
}
