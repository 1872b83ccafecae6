import { sanitizeRoute } from '@/utils/sanitize-route'
import { scrubValue } from '../monitoring/scrubbing'
import { maskLink } from '../replay-mask/link-mask'
import { maskReplayText } from '../replay-mask/text-mask'

type Properties = Record<string, unknown>
interface OutgoingEvent {
  properties?: Properties
  $set?: Properties
  $set_once?: Properties
}

/** `$current_url`, `$session_entry_url`, `$initial_referrer` and whatever the library adds to them. */
const ADDRESS_PROPERTY = /(?:url|pathname|referrer)$/

const REPLAY_PLUGIN_MOMENT = 6

/** `text="…"` or a link's address in the chain of elements around a click; a quote inside is escaped. */
const CHAIN_VALUE = /(?<=[:"])(text|href|attr__href)="((?:\\"|[^"])*)"/g

/** What product analytics may send of an event that it built itself. The event stays as it is. */
export function maskAnalyticsEvent<Event extends OutgoingEvent>(event: Event): Event {
  const { properties, $set, $set_once } = event
  if (!properties) return event
  return {
    ...event,
    ...(isRecord($set) && { $set: sanitizeAddresses($set) }),
    ...(isRecord($set_once) && { $set_once: sanitizeAddresses($set_once) }),
    properties: maskProperties(properties),
  }
}

function maskProperties(properties: Properties) {
  const masked = sanitizeAddresses(properties)
  change(masked, '$set', isRecord, sanitizeAddresses)
  change(masked, '$set_once', isRecord, sanitizeAddresses)
  change(masked, '$external_click_url', isText, maskLink)
  change(masked, '$el_text', isText, maskReplayText)
  change(masked, '$selected_content', isText, maskReplayText)
  change(masked, '$elements_chain', isText, maskChain)
  change(masked, '$elements', Array.isArray, (elements: unknown[]) => elements.map(maskElement))
  change(masked, '$snapshot_data', Array.isArray, (moments: unknown[]) => moments.map(scrubConsoleLine))
  return masked
}

/** A replay also holds what the page wrote to its console, which passes no mask. */
const scrubConsoleLine = (moment: unknown) =>
  isRecord(moment) && moment.type === REPLAY_PLUGIN_MOMENT
    ? { ...moment, data: scrubValue(moment.data, false) }
    : moment

function sanitizeAddresses(properties: Properties) {
  const sanitized = { ...properties }
  for (const name of Object.keys(sanitized)) {
    if (ADDRESS_PROPERTY.test(name)) change(sanitized, name, isText, sanitizeRoute)
  }
  return sanitized
}

function maskElement(element: unknown) {
  if (!isRecord(element)) return element
  const masked = { ...element }
  change(masked, '$el_text', isText, maskReplayText)
  // The library keeps a clicked link's address even where it leaves out all attributes.
  change(masked, 'attr__href', isText, maskLink)
  return masked
}

const maskChain = (chain: string) =>
  chain.replace(CHAIN_VALUE, (_, name: string, value: string) => {
    const mask = name === 'text' ? maskReplayText : maskLink
    return `${name}="${mask(value.replaceAll('\\"', '"')).replaceAll('"', '\\"')}"`
  })

function change<Value>(
  properties: Properties,
  name: string,
  fits: (value: unknown) => value is Value,
  mask: (value: Value) => unknown,
) {
  const value = properties[name]
  if (fits(value)) properties[name] = mask(value)
}

const isText = (value: unknown): value is string => typeof value === 'string'
const isRecord = (value: unknown): value is Properties =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
