/*
 * Feeds messages, events, spans and breadcrumbs with invented personal details to the scrubbing
 * functions and compares what is left. The expected values are written out whole, so a key that
 * newly gets through fails a test just as a lost one does. `toEqual` treats a key holding
 * undefined like an absent one.
 */
import type { ErrorEvent } from '@sentry/react'
import { expect, test } from 'vitest'
import { scrubBreadcrumb, scrubEvent, scrubSpan } from './events'
import { fixedPartOf } from './known-texts'

// The first three rows match none of the texts in `OTHERS_TEXTS`, so they pass only where the
// build has filled `OWN_TEXTS`. In the JSON row a single `%s` swallows both the token and the
// quoted name. The title shows at most 60 characters of a message, which matters for the row of
// 100,000.
test.each([
  // Our own, also with what was filled in
  ['The disk gave no reason', 'The disk gave no reason'],
  ['GCS refused an audio piece with 403', 'GCS refused an audio piece with 403'],
  ['PDFs cannot have Ana López.pdf', 'PDFs cannot have …'],
  // Those of browsers and libraries
  [
    "Cannot read properties of undefined (reading 'Ana')",
    "Cannot read properties of undefined (reading '…')",
  ],
  [`Unexpected token 'A', "Ana López" is not valid JSON`, 'Unexpected token … is not valid JSON'],
  ["Cannot use 'in' operator to search for 'id' in Ana", "Cannot use 'in' operator to search for '…' in …"],
  ['Request failed with status code 503', 'Request failed with status code 503'],
  // Everybody else's
  ['Ana López has no visits', '[Filtered]'],
  ['x'.repeat(100_000), '[Filtered]'],
])('of the message %.60s leaves %j', (message, left) => {
  expect(fixedPartOf(message)).toBe(left)
  // Scrubbing a scrubbed text changes nothing: `…` fits `%s` again, and the filter mark comes back
  // as itself.
  expect(fixedPartOf(left)).toBe(left)
})

test('an error report says what happened where, and of everything else nothing', () => {
  const frame = { function: 'save', filename: 'https://halvend.com/assets/a.js', lineno: 1, colno: 2 }
  const inPage = { function: '?', filename: 'https://halvend.com/reset-password?token=abc' }
  // The expected frames lack this one altogether, even though its function name alone could pass
  // for a real one.
  const lineOfNote = { function: 'Ana', filename: 'home with her sister' }
  const report: ErrorEvent = {
    type: undefined,
    level: 'error',
    request: { url: 'https://halvend.com/visits/7?q=Ana', headers: { Cookie: 'a' }, data: 'note' },
    exception: {
      values: [
        {
          type: 'TypeError',
          value: 'Failed to fetch',
          stacktrace: { frames: [frame, inPage, lineOfNote] },
          mechanism: { type: 'generic', handled: true, data: { target: 'Ana' } },
        },
        { type: 'Ana López', value: 'Ana López' },
      ],
    },
    user: { id: 7, email: 'ana@example.com', username: 'ana' },
    tags: { error_code: 'ERR-104', http_status: '500', insurance_number: '4711' },
    extra: { failure_count: 3, issues: ['data.title: invalid_type', 'Ana López'], transcript: 'it hurts' },
    contexts: {
      react: {
        componentStack: '\n    at Card (https://halvend.com/assets/a.js:1:2)\n    at div\n    at Ana López',
      },
      visit: { title: 'Ana, first visit', id: 4 },
    },
  }
  // Added afterwards because the type of the report knows no such key and would reject it in the
  // literal.
  Object.assign(report, { insurance: { number: 4711 } })
  // Lists shrink rather than fail: of two issues one stays, and the component stack loses just the
  // line with the name. The second exception keeps a filtered value but no type, since a type is
  // left out when it is not accepted.
  expect(scrubEvent(report)).toEqual({
    level: 'error',
    request: { url: 'https://halvend.com/visits/:id?[Filtered]' },
    exception: {
      values: [
        {
          type: 'TypeError',
          value: 'Failed to fetch',
          stacktrace: {
            frames: [frame, { filename: 'https://halvend.com/reset-password?[Filtered]' }],
          },
          mechanism: { type: 'generic', handled: true },
        },
        { value: '[Filtered]' },
      ],
    },
    user: { id: 7 },
    tags: { error_code: 'ERR-104', http_status: '500' },
    extra: { failure_count: 3, issues: ['data.title: invalid_type'] },
    contexts: {
      react: { componentStack: '    at Card (https://halvend.com/assets/a.js:1:2)\n    at div' },
    },
  })
})

test('an error of an installed copy does not tell who uses the computer', () => {
  const folder = "file:///C:/Users/Jane%20O'Doe/AppData/Local/Vendral/dist"
  const report = scrubEvent({
    request: { url: `${folder}/index.html#/visits` },
    exception: { values: [{ stacktrace: { frames: [{ filename: `${folder}/assets/b.js` }] } }] },
  })
  // The lookahead rejects the name anywhere in the text. After that `b.js` must come before
  // `#/visits`, although the input has the request first: `keepOnly` puts the keys back in the
  // order of `REPORT`, so the pattern depends on the exception standing before the request there.
  expect(JSON.stringify(report)).toMatch(/^(?!.*(?:Jane|Doe)).*b\.js.*#\/visits/)
})

// The rows take the forms that `placeName` tells apart: request, address, route pattern, element,
// browser step and free text. In the element row the ` > ` inside the label is split as well; the
// leftover piece `Eva"]` starts with no lower-case tag and drops out.
test.each([
  ['GET team-invitations/kR3_x/invitee?a=b', 'GET team-invitations/:id/invitee?[Filtered]'],
  ['https://halvend.com/patients/7?q=Ana', 'https://halvend.com/patients/:id?[Filtered]'],
  ['/_private/visits/$visitId', '/_private/visits/$visitId'],
  ['li > button[data-slot="button"][aria-label="Open Ana > Eva"]', 'li > button[data-slot="button"]'],
  ['domContentLoadedEvent', 'domContentLoadedEvent'],
  ['Ana López', '[Filtered]'],
])('the step %j of a trace is called %j', (description, called) => {
  const facts = { span_id: '1', trace_id: '1', start_timestamp: 0, status: 'ok' }
  const data = { 'http.response.status_code': 200, 'url.query': 'q=Ana', 'url.path.parameter.name': 'Ana' }
  // The spread makes a new span for each call. `keepOnly` empties the object it is given, and
  // `facts` is still needed for the expected value.
  expect(scrubSpan({ ...facts, description, data })).toEqual({
    ...facts,
    description: called,
    data: { 'http.response.status_code': 200 },
  })
})

test.each([
  [{ category: 'console', message: 'hello' }, null],
  [
    { category: 'ui.click', message: 'button[aria-label="Open Ana"]' },
    { category: 'ui.click', message: 'button' },
  ],
  [
    {
      category: 'fetch',
      data: { method: 'GET', url: '/api/patients?search=Ana', status_code: 200, body: 'Ana' },
    },
    { category: 'fetch', data: { method: 'GET', url: '/api/patients?[Filtered]', status_code: 200 } },
  ],
  [
    { category: 'navigation', data: { from: '/login?email=a', to: '/patients/7', state: 'Ana' } },
    { category: 'navigation', data: { from: '/login?[Filtered]', to: '/patients/:id' } },
  ],
])('of the breadcrumb %j leaves %j', (breadcrumb, left) => {
  // Null drops the breadcrumb as a whole, which is what happens to console lines whatever they
  // say.
  expect(scrubBreadcrumb(breadcrumb)).toEqual(left)
})
