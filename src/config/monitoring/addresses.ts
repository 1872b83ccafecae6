import { sanitizeRoute } from '@/utils/sanitize-route'
import { FILTERED, type Kind } from './allowed'
import { fixedPartOf } from './known-texts'

/** What `vite.config.ts` finds between the slashes of all addresses that our code writes. */
declare const OWN_PATH_WORDS: string[]
const ownWords = new Set([...OWN_PATH_WORDS, 'index.html'])

export const sanitizeRequest = (address: string) => sanitizeRoute(address, ownWords)

/** Which page or endpoint: `/visits/:id?[Filtered]`. */
export const address: Kind = (value) => (typeof value === 'string' ? patternOf(value) : undefined)

export function patternOf(address: string) {
  const [path = '', ...query] = address.split('?')
  return query.length > 0 ? `${sanitizeRequest(path)}?${FILTERED}` : sanitizeRequest(path)
}

const REQUEST = /^([A-Z]+) (\S+)$/
const ADDRESS = /^(?:\w+:\/)?\//
const ELEMENT = /^(?:[a-z]+\d?)(?:\[data-slot="[\w-]+"\])?/
const TAGS = new Set(
  (
    'a article aside body button canvas circle dd details dialog div dl dt fieldset footer form g h1 h2 h3 h4 header ' +
    'html img input kbd label legend li line main mark nav ol option p path rect section select span strong summary ' +
    'svg table tbody td textarea th thead time tr ul video'
  ).split(' '),
)
/** The browser's own names for steps of a page: `domContentLoadedEvent`, `TLS/SSL`. */
const STEP = /^[A-Za-z][\w/-]*$/

/** What a click or a step of a trace is called, after an address, a request or an element. */
export const place: Kind = (value) => (typeof value === 'string' ? placeName(value) : undefined)

export function placeName(value: string) {
  const [, method, asked] = REQUEST.exec(value) ?? []
  if (method && asked) return `${method} ${patternOf(asked)}`
  if (ADDRESS.test(value)) return patternOf(value)
  return elementIn(value) ?? (STEP.test(value) ? value : fixedPartOf(value))
}

/** Elements are named with the texts on them: of `button[aria-label="Open Ana"]`, the button stays. */
function elementIn(selector: string) {
  const elements = selector.split(' > ').map((part) => ELEMENT.exec(part)?.[0] ?? '')
  const ours = elements.filter((element) => TAGS.has(element.replace(/\[.*/, '')))
  return ours.length > 0 ? ours.join(' > ') : undefined
}
