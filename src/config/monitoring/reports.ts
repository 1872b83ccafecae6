import { address, place } from './addresses'
import { code, each, fact, only, type Allowed, type Kind } from './allowed'
import { knownText } from './known-texts'
import { codeFile, componentStack, frame } from './stacks'

/** The lists of all that reports of errors, traces and replays may say. Their keys are the reporting library's. */

/** What `error-reports.ts` adds to an error. */
export const TAGS = {
  error_code: code,
  http_status: code,
  audio_stage: code,
  transcription_stage: code,
  auth_stage: code,
  stream_event: code,
  failure_kind: code,
  update_failure_kind: code,
  update_failure_reason: code,
  outside_applications_folder: code,
  is_update_required: code,
} satisfies Allowed

export const EXTRA = { failure_count: fact, issues: each(issue) } satisfies Allowed

/** `output.0.text: invalid_type`: fields of a record and what is wrong with them. */
function issue(value: unknown) {
  return typeof value === 'string' ? /^[\w.()]+: \w+$/.exec(value)?.[0] : undefined
}

/** Needed to send the report, and taken off before. */
const forTheLibrary: Kind = (value) => value

/** Where only the library writes, also the counts and measures that it learns to take. */
const facts: Kind = (value) =>
  typeof value === 'object' && value
    ? Object.fromEntries(Object.entries(value).filter(([, entry]) => fact(entry) !== undefined))
    : undefined

const SPAN_DATA_TEXTS = only({
  'sentry.op': code,
  'sentry.origin': code,
  'sentry.source': code,
  'sentry.segment.name.source': code,
  'sentry.idle_span_finish_reason': code,
  'http.method': code,
  'http.request.method': code,
  'http.response_delivery_type': code,
  'network.protocol.name': code,
  'network.protocol.version': code,
  'resource.render_blocking_status': code,
  'browser.script.invoker': place,
  'browser.script.invoker_type': code,
  'browser.web_vital.inp.interaction_type': code,
  'browser.web_vital.inp.target': place,
  'browser.web_vital.lcp.element': place,
  'lcp.element': place,
  'server.address': code,
  'url.template': address,
  'url.full': address,
  'url.path': address,
  url: address,
  type: code,
})

const spanData: Kind = (value) => ({ ...Object(facts(value)), ...Object(SPAN_DATA_TEXTS(value)) })

export const SPAN = {
  trace_id: code,
  span_id: code,
  parent_span_id: code,
  op: code,
  origin: code,
  status: code,
  description: place,
  start_timestamp: fact,
  timestamp: fact,
  exclusive_time: fact,
  is_segment: fact,
  segment_id: code,
  measurements: measurements,
  data: spanData,
} satisfies Allowed

/** `{ lcp: { value: 120, unit: 'millisecond' } }`, whatever the library learns to measure. */
function measurements(value: unknown) {
  const measured = only({ value: fact, unit: code })
  return typeof value === 'object' && value
    ? Object.fromEntries(Object.entries(value).map(([name, entry]) => [name, measured(entry)]))
    : undefined
}

export const BREADCRUMB = {
  type: code,
  category: code,
  level: code,
  timestamp: fact,
  event_id: code,
  message: place,
  data: only({ method: code, status_code: fact, url: address, from: address, to: address }),
} satisfies Allowed

const NOTE_DATA = only({
  method: code,
  url: address,
  from: address,
  to: address,
  route: address,
  previous: address,
  endReason: code,
  rating: code,
  memory: facts,
  node: only({ id: fact, tagName: code }),
})

const EXCEPTION = only({
  // The name of a class; errors that a screen caught have "React ErrorBoundary" before it.
  type: (value) =>
    typeof value === 'string' ? /^(?:React ErrorBoundary )?[A-Za-z]\w*$/.exec(value)?.[0] : undefined,
  value: knownText,
  mechanism: only({
    type: code,
    handled: fact,
    synthetic: fact,
    source: code,
    exception_id: fact,
    parent_id: fact,
    is_exception_group: fact,
  }),
  stacktrace: only({ frames: each(frame) }),
})

export const REPORT = {
  event_id: code,
  type: code,
  level: code,
  platform: code,
  timestamp: fact,
  start_timestamp: fact,
  environment: code,
  release: code,
  dist: code,
  sdk: forTheLibrary,
  sdkProcessingMetadata: forTheLibrary,
  message: knownText,
  transaction: place,
  transaction_info: only({ source: code }),
  exception: only({ values: each(EXCEPTION) }),
  breadcrumbs: each(only(BREADCRUMB)),
  spans: each(only(SPAN)),
  measurements,
  debug_meta: only({ images: each(only({ type: code, code_file: codeFile, debug_id: code })) }),
  request: only({ url: address }),
  user: only({ id: code }),
  tags: only({ ...TAGS, replayId: code }),
  extra: only(EXTRA),
  contexts: only({
    browser: only({ name: code, version: code }),
    culture: only({ calendar: code, locale: code, timezone: code }),
    react: only({ componentStack, version: code }),
    replay: only({ replay_id: code }),
    trace: only(SPAN),
  }),
} satisfies Allowed

/** What a replay tells between its pictures: a click, a request, a page, how it was recorded. */
export const REPLAY_NOTE = {
  tag: code,
  metric: fact,
  payload: (value) => ({
    ...Object(facts(value)),
    ...Object(
      only({
        ...BREADCRUMB,
        op: code,
        description: place,
        data: (data) => ({ ...Object(facts(data)), ...Object(NOTE_DATA(data)) }),
      })(value),
    ),
  }),
} satisfies Allowed

export const REPLAY_SUMMARY = {
  ...REPORT,
  replay_id: code,
  replay_type: code,
  replay_start_timestamp: fact,
  segment_id: fact,
  error_ids: each(code),
  trace_ids: each(code),
  traces_by_timestamp: each(each(code)),
  urls: each(address),
} satisfies Allowed
