/*
 * Recognises error messages by templates and gives back the template instead of the message, so
 * that filled-in words stay behind and short numbers survive. The templates become anchored
 * patterns once, when the module loads, sorted by how much fixed text they hold; `fixedPartOf`
 * takes the first that matches. `toPattern` and `fillNumbers` belong together: only `%d` may
 * capture, because the captures are put back by position.
 */
import { FILTERED, type Kind } from './allowed'

/**
 * Messages repeat what somebody typed or said: `"Ana López" is not valid JSON`. One leaves the page as the text that
 * we know it by, without what was filled in: `%s` is anything, `%d` a number that stays.
 */

/** What `vite.config.ts` finds in the errors and console lines of our own code. */
declare const OWN_TEXTS: string[]

/**
 * A template has to cover the message from its first to its last character, which is why one text
 * stands here with and without its full stop. `%s` also fits nothing at all, so a closing `%s`
 * makes the tail optional. The order within the list decides only between templates with equally
 * much fixed text.
 */
const OTHERS_TEXTS = [
  // Chromium, and the desktop application
  "Cannot read properties of undefined (reading '%s')",
  "Cannot read properties of null (reading '%s')",
  "Cannot set properties of undefined (setting '%s')",
  "Cannot set properties of null (setting '%s')",
  "Cannot destructure property '%s' of '%s' as it is undefined.",
  "Cannot destructure property '%s' of '%s' as it is null.",
  "Cannot create property '%s' on %s",
  "Cannot assign to read only property '%s' of object '%s'",
  'Cannot add property %s, object is not extensible',
  "Cannot use 'in' operator to search for '%s' in %s",
  "Cannot access '%s' before initialization",
  'Cannot convert undefined or null to object',
  'Cannot convert a Symbol value to a string',
  'Assignment to constant variable.',
  '%s is not a function',
  '%s is not a constructor',
  '%s is not defined',
  '%s is not iterable',
  '%s is not a function or its return value is not iterable',
  'object is not iterable (cannot read property Symbol(%s))',
  'Converting circular structure to JSON%s',
  'Unexpected token %s is not valid JSON',
  'Unexpected non-whitespace character after JSON at position %d%s',
  'Expected %s in JSON at position %d%s',
  'Unterminated string in JSON at position %d%s',
  'Bad control character in string literal in JSON at position %d%s',
  'Unexpected end of JSON input',
  'Invalid regular expression: %s',
  'Invalid array length',
  'Invalid string length',
  'Invalid time value',
  'Maximum call stack size exceeded',
  'Array buffer allocation failed',
  'Failed to fetch',
  'Failed to fetch dynamically imported module: %s',
  "Failed to construct '%s': %s",
  "Failed to execute '%s' on '%s': %s",
  "Failed to read the '%s' property from '%s': %s",
  "Failed to set the '%s' property on '%s': %s",
  'Permission denied',
  'Permission denied by system',
  'Permission dismissed',
  'Requested device not found',
  'Could not start audio source',
  'The user aborted a request.',
  'signal is aborted without reason',
  'signal timed out',
  'The play() request was interrupted by %s',
  'ResizeObserver loop completed with undelivered notifications.',
  'Script error.',

  // Firefox
  "can't access property %s, %s is %s",
  '%s is undefined',
  '%s is null',
  '%s has no properties',
  'too much recursion',
  'NetworkError when attempting to fetch resource.',
  'error loading dynamically imported module: %s',
  'JSON.parse: %s at line %d column %d of the JSON data',
  'The object can not be found here.',
  'The operation was aborted.%s',

  // Safari
  "undefined is not an object (evaluating '%s')",
  "null is not an object (evaluating '%s')",
  "%s is not a function. (In '%s', '%s' is %s)",
  "Can't find variable: %s",
  'Maximum call stack size exceeded.',
  'Load failed',
  'Importing a module script failed.',
  'JSON Parse error: %s',
  'The request is not allowed by the user agent or the platform in the current context%s',

  // Libraries
  'Network Error',
  'Request aborted',
  'canceled',
  'timeout of %dms exceeded',
  'timeout exceeded',
  'Request failed with status code %d',
  'Minified React error #%d; visit %s for the full message%s',
  'Hydration failed because %s',
  'Object captured as exception with keys: %s',
  'Object captured as promise rejection with keys: %s',
  'Non-Error promise rejection captured with value: %s',
  'Event `%s` (type=%s) captured as %s',
  'Event `%s` captured as %s',
  'Main UI thread blocked',
]

/**
 * Without a group, `split` drops the placeholders. The split that builds the patterns has a group
 * in order to keep them.
 */
const PLACE = /%[sd]/

/** The one that says most comes first: `[tx] token refresh failed:` before `[tx] %s`. */
const known = [...OWN_TEXTS, ...OTHERS_TEXTS]
  .toSorted((one, other) => fixedLength(other) - fixedLength(one))
  .map((text) => ({
    text,
    whole: new RegExp(
      `^${text
        .split(/(%[sd])/)
        .map(toPattern)
        .join('')}$`,
    ),
  }))

/**
 * Anything but a string becomes undefined, which `choose` and `each` leave out of the result.
 */
export const knownText: Kind = (value) => (typeof value === 'string' ? fixedPartOf(value) : undefined)

/**
 * `timeout of 5000ms exceeded` fits `timeout of %dms exceeded` with the capture `5000` and comes
 * back unchanged.
 */
export function fixedPartOf(value: string) {
  for (const { text, whole } of known) {
    const match = whole.exec(value)
    if (match) return fillNumbers(text, match.slice(1))
  }
  // Reached when no template fits: an unknown text is replaced as a whole, never in part.
  return value === '' ? '' : FILTERED
}

/**
 * Uses up the list it is given, one number for each `%d` from left to right, so the caller passes
 * a fresh slice. `…` also appears where `%s` matched nothing.
 */
function fillNumbers(text: string, numbers: string[]) {
  return text.replaceAll('%s', '…').replaceAll('%d', () => numbers.shift() ?? '')
}

/**
 * `[^]` matches line breaks too, which a dot would not. `%d` takes one to six digits: in `timeout
 * of %dms exceeded`, 5000 fits and 1234567 does not. Fixed text is escaped, so the dot in `Script
 * error.` means only a dot.
 */
function toPattern(part: string) {
  if (part === '%s') return '[^]*'
  return part === '%d' ? '(\\d{1,6})' : part.replaceAll(/[\\^$.*+?()[\]{}|]/g, '\\$&')
}

/**
 * Placeholders do not count. A message such as `can't access property "a", b is undefined` fits
 * two templates: `can't access property %s, %s is %s` has 28 fixed characters and `%s is
 * undefined` has 13, so the first is tried earlier and keeps more of the message.
 */
function fixedLength(text: string) {
  return text.split(PLACE).join('').length
}
