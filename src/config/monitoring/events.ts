import type { Breadcrumb, ErrorEvent, Event } from '@sentry/react'
import {
  filterUrlQuery,
  hideElementTexts,
  FILTERED,
  isSensitiveKey,
  mapEntries,
  scrubRecord,
  scrubSpanData,
  scrubText,
} from './scrubbing'

/** What error reporting calls for everything that is about to leave the page. Events are changed in place. */

type Span = NonNullable<Event['spans']>[number]

/** Contexts that the reporting library fills itself: their keys are known to be harmless, their values are not. */
const KNOWN_CONTEXTS = new Set([
  'app',
  'browser',
  'culture',
  'device',
  'os',
  'page',
  'profile',
  'react',
  'replay',
  'response',
  'trace',
])

export function scrubEvent(event: ErrorEvent) {
  scrubSurroundings(event)
  if (event.message) event.message = scrubText(event.message)
  for (const exception of event.exception?.values ?? []) {
    if (exception.value) exception.value = scrubText(exception.value)
    // An error without a file of its own is filed under the address of the page.
    for (const frame of exception.stacktrace?.frames ?? []) {
      if (frame.filename) frame.filename = filterUrlQuery(frame.filename)
    }
  }
  return event
}

export function scrubTransaction<Transaction extends Event>(event: Transaction) {
  scrubSurroundings(event)
  const trace = event.contexts?.trace
  if (trace?.data) Object.assign(trace.data, scrubSpanData(trace.data))
  if (event.transaction) event.transaction = filterUrlQuery(event.transaction)
  event.spans?.forEach(scrubSpan)
  return event
}

/** Also called for the measurements that the library sends on their own, outside any transaction. */
export function scrubSpan(span: Span) {
  if (span.description) span.description = hideElementTexts(filterUrlQuery(span.description))
  Object.assign(span.data, scrubSpanData(span.data))
  return span
}

export function scrubBreadcrumb(breadcrumb: Breadcrumb): Breadcrumb | null {
  if (breadcrumb.category === 'console') return null
  const scrubbed = { ...breadcrumb }
  if (breadcrumb.message) scrubbed.message = hideElementTexts(scrubText(breadcrumb.message))
  if (breadcrumb.data) scrubbed.data = scrubBreadcrumbData(breadcrumb.category, breadcrumb.data)
  return scrubbed
}

function scrubBreadcrumbData(category: string | undefined, data: NonNullable<Breadcrumb['data']>) {
  if (category === 'fetch' || category === 'xhr') {
    const { method, status_code, url } = data
    return {
      ...(method !== undefined && { method }),
      ...(status_code !== undefined && { status_code }),
      ...(typeof url === 'string' && { url: filterUrlQuery(url) }),
    }
  }
  if (category === 'navigation') {
    return mapEntries(data, (entry, key) =>
      (key === 'from' || key === 'to') && typeof entry === 'string' ? filterUrlQuery(entry) : entry,
    )
  }
  return scrubRecord(data, true)
}

export function scrubSurroundings(event: Event) {
  const { request, extra, user, tags = {}, contexts = {} } = event
  if (request) event.request = request.url ? { url: filterUrlQuery(request.url) } : {}
  if (extra) event.extra = scrubRecord(extra, true)
  if (user) event.user = user.id === undefined ? {} : { id: user.id }
  for (const [key, value] of Object.entries(tags)) {
    if (isSensitiveKey(key)) tags[key] = FILTERED
    else if (typeof value === 'string') tags[key] = scrubText(value)
  }
  for (const [name, context] of Object.entries(contexts)) {
    if (context) contexts[name] = scrubRecord(context, !KNOWN_CONTEXTS.has(name))
  }
}
