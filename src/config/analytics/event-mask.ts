import { ATTRIBUTION_KEYS, sanitizeRoute } from '@/utils/sanitize-route'
import { code, each, fact, only, type Kind } from '../monitoring/allowed'
import { fixedPartOf } from '../monitoring/known-texts'
import { maskLink } from '../replay-mask/link-mask'
import { maskReplayText } from '../replay-mask/text-mask'
import { isUsageProperty } from './allowed-properties'

type Properties = Record<string, unknown>
interface OutgoingEvent {
  properties?: Properties
  $set?: Properties
  $set_once?: Properties
}

/** What product analytics may send of an event that it built itself. The event stays as it is. */
export function maskAnalyticsEvent<Event extends OutgoingEvent>(event: Event): Event {
  const { properties, $set, $set_once } = event
  if (!properties) return event
  return {
    ...event,
    ...($set && { $set: chooseProperties($set) }),
    ...($set_once && { $set_once: chooseProperties($set_once) }),
    properties: chooseProperties(properties),
  }
}

function chooseProperties(properties: Properties): Properties {
  const kept = Object.entries(properties).map(([name, value]) => [name, allowedOf(name, value)])
  return Object.fromEntries(kept.filter(([, value]) => value !== undefined))
}

/** Of what the library adds (`$…`), its counts stay, and the texts that are named here. */
function allowedOf(name: string, value: unknown) {
  if (value === null || isUsageProperty(name, value)) return value
  if (ADDRESS.test(name)) return address(value)
  if (SENDER.has(name) || CAMPAIGN.test(name)) return text(value)
  return (KINDS[name] ?? (name.startsWith('$') ? fact : undefined))?.(value)
}

const masked =
  (mask: (value: string) => string): Kind =>
  (value) =>
    typeof value === 'string' ? mask(value) : undefined
const text = masked((value) => value)
const address = masked(sanitizeRoute)
const words = masked(maskReplayText)
const link = masked(maskLink)

/** `$current_url`, `$session_entry_url`, `$initial_referrer` and whatever the library adds to them. */
const ADDRESS = /^\$(?!external).*(?:url|pathname|referrer)$/
const CAMPAIGN = new RegExp(`^(?:\\$\\w+_)?(?:${ATTRIBUTION_KEYS.join('|')})$`)

/** Who reports, from where and with what. The clinician's own address goes to product analytics alone. */
const SENDER = new Set(
  (
    'email token distinct_id $device_id $user_id $anon_distinct_id $session_id $window_id $pageview_id ' +
    '$prev_pageview_id $insert_id $lib $lib_version $os $os_version $browser $browser_language ' +
    '$browser_language_prefix $device $device_type $device_model $raw_user_agent $timezone $host ' +
    '$referring_domain $initial_host $initial_referring_domain $session_entry_host ' +
    '$session_entry_referring_domain $event_type $snapshot_source $recording_status ' +
    '$session_recording_start_reason $event_time_override_system_time $snapshot_host'
  ).split(' '),
)

/** `text="…"` and the like in the chain of elements around a click; a quote inside is escaped. */
const CHAIN_VALUE = /(?<=[:"])([\w-]+)="((?:\\"|[^"])*)"/g

const CHAIN_KINDS: Record<string, (value: string) => string> = {
  text: maskReplayText,
  href: maskLink,
  attr__href: maskLink,
  'nth-child': (value) => value,
  'nth-of-type': (value) => value,
}

const maskChain = (chain: string) =>
  chain.replace(CHAIN_VALUE, (_, name: string, value: string) => {
    const kept = CHAIN_KINDS[name]?.(value.replaceAll('\\"', '"')) ?? ''
    return `${name}="${kept.replaceAll('"', '\\"')}"`
  })

const REPLAY_NOTE = 5
const CONSOLE_LINE = 6

/** The recorder writes a text with its quotes. */
const said = masked((value) => fixedPartOf(value.replace(/^"([^]*)"$/, '$1')))

const noteData = only({ tag: code, payload: only({ href: address, width: fact, height: fact }) })
const consoleData = only({ plugin: code, payload: only({ level: code, payload: each(said) }) })

/** The pictures of a replay have passed their masks; what it notes between them has not. */
function moment(value: unknown) {
  if (typeof value !== 'object' || value === null || !('type' in value) || !('data' in value))
    return undefined
  if (value.type === REPLAY_NOTE) return { ...value, data: noteData(value.data) }
  return value.type === CONSOLE_LINE ? { ...value, data: consoleData(value.data) } : value
}

const KINDS: Record<string, Kind> = {
  $set: (value) => (isRecord(value) ? chooseProperties(value) : undefined),
  $set_once: (value) => (isRecord(value) ? chooseProperties(value) : undefined),
  $external_click_url: link,
  $el_text: words,
  $selected_content: words,
  $elements_chain: masked(maskChain),
  $elements: each(
    only({
      tag_name: code,
      classes: each(code),
      nth_child: fact,
      nth_of_type: fact,
      $el_text: words,
      // The library keeps a clicked link's address even where it leaves out all attributes.
      attr__href: link,
    }),
  ),
  $snapshot_data: each(moment),
}

const isRecord = (value: unknown): value is Properties =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
