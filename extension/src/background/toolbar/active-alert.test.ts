import { describe, expect, test } from 'vitest'
import type { ExtensionAlertKind } from '@/services/browser-extension/types'
import { activeAlertFor, alertEvent, type ReceivedAlert, shouldAutoOpenForAlert } from './active-alert'

const NOW = 1_900_000_000_000
const MINUTE_MS = 60_000

/** Received `age` minutes ago, about a moment `ahead` minutes from now. */
const alert = (kind: ExtensionAlertKind, age = 0, ahead = 0): ReceivedAlert => ({
  kind,
  at: NOW + ahead * MINUTE_MS,
  receivedAt: NOW - age * MINUTE_MS,
})

describe('the active alert', () => {
  test.each([
    { during: true, received: [alert('session-ending-soon', 0, 1), alert('no-audio')], active: 'no-audio' },
    { during: true, received: [alert('no-audio', 2), alert('save-error', 9)], active: 'save-error' },
    { during: true, received: [alert('transcription-error', 10)], active: undefined },
    { during: true, received: [alert('session-ending-soon')], active: undefined },
    { during: true, received: [alert('upcoming-session', 0, 1)], active: undefined },
    {
      during: false,
      received: [alert('no-audio'), alert('upcoming-session', 0, 5)],
      active: 'upcoming-session',
    },
    { during: false, received: [alert('upcoming-session', 9, -4)], active: 'upcoming-session' },
    {
      during: false,
      received: [alert('upcoming-session', 9, -5), alert('session-auto-closed', 9)],
      active: 'session-auto-closed',
    },
  ] as const)('in a session: $during, received: $received → $active', ({ during, received, active }) => {
    expect(activeAlertFor(received, null, NOW, during)?.kind).toBe(active)
  })

  test('is an interruption before all that pages sent, with its cause', () => {
    const received = [alert('no-audio'), alert('session-ending-soon', 0, 1)]
    const active = { kind: 'interrupted', at: NOW, cause: 'server' }
    expect(activeAlertFor(received, 'server', NOW, true)).toEqual(active)
  })
})

test.each([
  ['save-error', true, true, true],
  ['session-ending-soon', true, false, false],
  ['upcoming-session', false, false, true],
  ['upcoming-session', false, true, false],
  ['session-auto-closed', false, false, false],
] as const)('%s opens the popup (in a session: %s, over a call: %s): %s', (kind, during, inCall, opens) => {
  expect(shouldAutoOpenForAlert(kind, during, inCall)).toBe(opens)
})

test('trouble counts once for each stretch of recording, anything else once for its moment', () => {
  expect(alertEvent(alert('no-audio', 0, 1), 5_000)).toBe(alertEvent(alert('no-audio', 0, 2), 5_000))
  expect(alertEvent(alert('no-audio'), 5_000)).not.toBe(alertEvent(alert('no-audio'), 6_000))
  expect(alertEvent(alert('upcoming-session', 0, 1), null)).not.toBe(
    alertEvent(alert('upcoming-session', 0, 2), null),
  )
})
