import { expect, test } from 'vitest'
import { alertCopy } from './alert-copy'

const now = new Date(2026, 11, 30, 9, 0).getTime()
const MINUTE_MS = 60_000

test.each([
  [15, 'Session ending in 15 minutes'],
  [1.4, 'Session ending in 1 minute'],
  [0.2, 'Session ending in 1 minute'],
  [60, 'Session ending in 1 hour'],
])('a session that ends in %s minutes says what is really left', (minutes, title) => {
  expect(alertCopy({ kind: 'session-ending-soon', at: now + minutes * MINUTE_MS }, now).title).toBe(title)
})

test.each([
  [5, '{time} & <b>Ana</b>', 'Starts in 5 minutes', /^\u2068\{time\} & <b>Ana<\/b>\u2069 · 9:05/],
  [1.49, 'مرحبا', 'Starts in 1 minute', /^\u2068مرحبا\u2069 · 9:01/],
  [0.4, '  ', 'Starting now', /^\u2068Untitled session\u2069 · 9:00/],
  [-3, null, 'Starting now', /^\u2068Untitled session\u2069 · 8:57/],
])('the next session, %s minutes from now', (minutes, name, title, body) => {
  const alert = { kind: 'upcoming-session', at: now + minutes * MINUTE_MS, name } as const
  expect(alertCopy(alert, now)).toEqual({ title, body: expect.stringMatching(body) })
})

test('an interruption without a cause is one of the connection', () => {
  expect(alertCopy({ kind: 'interrupted', at: now }).title).toBe('Connection lost')
})
