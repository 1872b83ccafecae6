import { expect, test } from 'vitest'
import type { PopupAlert } from '../shared/messages'
import { formatElapsed, interruptedPillLabel, recordingPillFor } from './recording-pill'

test.each<[Partial<PopupAlert> | null, running: string, paused: string]>([
  [null, 'live', 'paused'],
  [{ kind: 'session-ending-soon' }, 'live', 'paused'],
  [{ kind: 'no-audio' }, 'silent', 'silent'],
  [{ kind: 'save-error' }, 'paused', 'paused'],
  [{ kind: 'interrupted' }, 'no-connection', 'no-connection'],
  [{ kind: 'interrupted', cause: 'microphone' }, 'no-microphone', 'no-microphone'],
  [{ kind: 'interrupted', cause: 'server' }, 'server-error', 'server-error'],
])('a recording with %o', (alert, running, paused) => {
  const shown = alert && { at: 1, kind: 'no-audio' as const, ...alert }
  expect([recordingPillFor(shown), recordingPillFor(shown, true)]).toEqual([running, paused])
})

test.each([
  [65_000, '00:01:05'],
  [3_725_999, '01:02:05'],
  [360_000_000, '100:00:00'],
  [-10_000, '00:00:00'],
])('%i ms after the start the clock shows %s', (elapsed, text) => {
  expect(formatElapsed(1_000, 1_000 + elapsed)).toBe(text)
})

test('an interruption names its cause, and the time as well as it is known', () => {
  const now = 100_000
  const started = { startedAt: now - 65_000, recordedSeconds: 754, now }
  const recorded = { startedAt: null, recordedSeconds: 754, now }
  const unknown = { startedAt: null, recordedSeconds: null, now }
  expect([
    interruptedPillLabel('no-connection', started),
    interruptedPillLabel('no-microphone', recorded),
    interruptedPillLabel('server-error', recorded),
    interruptedPillLabel('no-microphone', unknown),
  ]).toEqual([
    'No connection · 00:01:05',
    'No microphone · 00:12:34',
    'Error · 00:12:34',
    'Recording stopped',
  ])
})
