import { expect, test } from 'vitest'
import { scrubBreadcrumb, scrubEvent, scrubTransaction } from './events'
import { FILTERED, isSensitiveKey, isSensitiveValue, scrubValue } from './scrubbing'

test.each([
  ['patientName', true],
  ['Patient.First-Name', true],
  ['file_name', true],
  ['csrfToken', true],
  ['meetUrl', true],
  ['error_code', false],
  ['names', false],
  ['durationSeconds', false],
])('the key %s is sensitive: %s', (key, sensitive) => {
  expect(isSensitiveKey(key)).toBe(sensitive)
})

test.each([
  ['mail ana.lopez@example.com now', true],
  ['call 415-555-0134', true],
  ['call 4155550134', true],
  ['ssn 123-45-6789', true],
  ['x'.repeat(1001), true],
  ['x'.repeat(1000), false],
  ['visit 1234567 failed', false],
])('the value %.40s is sensitive: %s', (value, sensitive) => {
  expect(isSensitiveValue(value)).toBe(sensitive)
})

test('values are scrubbed however deep they lie', () => {
  const visit = { firstName: 'Ana', durationSeconds: 1200, turns: [{ speaker: 1, note: 'x'.repeat(1001) }] }
  expect(scrubValue({ patientName: 'Ana', visit, none: null }, true)).toEqual({
    patientName: FILTERED,
    visit: { firstName: FILTERED, durationSeconds: 1200, turns: [{ speaker: 1, note: FILTERED }] },
    none: null,
  })
})

test('an error of an installed copy does not tell who uses the computer', () => {
  const folder = "file:///C:/Users/Jane%20O'Doe/AppData/Local/Vendral/dist"
  const report = scrubEvent({
    type: undefined,
    request: { url: `${folder}/index.html#/visits` },
    exception: {
      values: [
        {
          value: `No ${folder}/assets/a.js`,
          stacktrace: { frames: [{ filename: `${folder}/assets/b.js` }] },
        },
      ],
    },
  })
  expect(JSON.stringify(report)).toMatch(/^(?!.*(?:Jane|Doe)).*#\/visits.*a\.js.*b\.js/)
})

test('an error report keeps what happened and loses who it happened to', () => {
  const frame = { function: 'save', filename: '/assets/index.js' }
  const framesWith = (page: string) => ({ frames: [frame, { filename: `https://halvend.com/${page}` }] })
  const report = scrubEvent({
    type: undefined,
    message: 'No answer for ana@example.com',
    request: { url: 'https://halvend.com/reset-password?token=abc', headers: { Cookie: 'a' }, data: 'note' },
    exception: {
      values: [
        { type: 'TypeError', value: 'x'.repeat(1001), stacktrace: framesWith('reset-password?token=abc') },
        { value: 'broken' },
      ],
    },
    user: { id: 7, email: 'ana@example.com', username: 'ana' },
    tags: { error_code: 'ERR-104', route_name: 'visit', hint: 'call 415.555.0134' },
    extra: { transcript: 'it hurts', count: 3 },
    contexts: { browser: { name: 'Chrome' }, visit: { title: 'Ana, first visit', id: 4 } },
  })
  expect(report).toEqual({
    type: undefined,
    message: FILTERED,
    request: { url: 'https://halvend.com/reset-password?[Filtered]' },
    exception: {
      values: [
        { type: 'TypeError', value: FILTERED, stacktrace: framesWith('reset-password?[Filtered]') },
        { value: 'broken' },
      ],
    },
    user: { id: 7 },
    tags: { error_code: 'ERR-104', route_name: FILTERED, hint: FILTERED },
    extra: { transcript: FILTERED, count: 3 },
    contexts: { browser: { name: 'Chrome' }, visit: { title: FILTERED, id: 4 } },
  })
})

test('a trace names pages and requests without what they were asked for', () => {
  const span = { span_id: '1', trace_id: '1', start_timestamp: 0, status: 'ok' }
  const trace = scrubTransaction({
    type: 'transaction',
    transaction: '/login?redirect=/visits/7',
    contexts: {
      trace: {
        span_id: '1',
        trace_id: '1',
        data: { 'url.full': 'https://a.b/c?q=Ana', 'http.query': '?q=Ana' },
      },
    },
    spans: [
      {
        ...span,
        description: 'GET team-invitations/kR3_x/invitee',
        data: { 'url.query': 'q=Ana', status: 200 },
      },
      {
        ...span,
        description: 'li > button[aria-label="Open Ana"]',
        data: {
          target: 'a[title="Ana"][type="button"]',
          'browser.script.invoker': 'https://a.b/patients?searchText=Ana+Lopez',
        },
      },
    ],
  })
  expect(trace).toMatchObject({
    transaction: '/login?[Filtered]',
    contexts: { trace: { data: { 'url.full': 'https://a.b/c?[Filtered]', 'http.query': FILTERED } } },
    spans: [
      { description: 'GET team-invitations/:id/invitee', data: { 'url.query': FILTERED, status: 200 } },
      {
        description: 'li > button[aria-label]',
        data: {
          target: 'a[title][type="button"]',
          'browser.script.invoker': 'https://a.b/patients?[Filtered]',
        },
      },
    ],
  })
})

test.each([
  [{ category: 'console', message: 'hello' }, null],
  [{ category: 'ui.click', message: 'button[aria-label="Open Ana"]' }, { message: 'button[aria-label]' }],
  [{ message: 'wrote to ana@example.com' }, { message: FILTERED }],
  [
    {
      category: 'fetch',
      data: { method: 'GET', url: '/api/patients?search=Ana', status_code: 200, body: 'Ana' },
    },
    { data: { method: 'GET', url: '/api/patients?[Filtered]', status_code: 200 } },
  ],
  [
    { category: 'navigation', data: { from: '/login?email=a', to: '/', state: 1 } },
    { data: { from: '/login?[Filtered]', to: '/', state: 1 } },
  ],
  [
    { category: 'visit', data: { patientName: 'Ana', step: 2 } },
    { data: { patientName: FILTERED, step: 2 } },
  ],
  [{ category: 'visit' }, {}],
])('the breadcrumb %j is kept as %j', (breadcrumb, kept) => {
  expect(scrubBreadcrumb(breadcrumb)).toEqual(kept && { ...breadcrumb, ...kept })
})
