import { expect, test } from 'vitest'
import { getLayerStatus, getLayerStatusLabel } from './layer-status'

const calendar = { id: 'a', summary: 'Work', isPrimary: true, isSynced: true, isEnabled: true }
const connection = { status: 'connected', calendars: [calendar] } as const
const answered = { connection, hasFailed: false, isReconnectAsked: false, eventCount: 3 }

test.each([
  { expected: 'loaded', facts: {} },
  { expected: 'empty', facts: { eventCount: 0 } },
  { expected: 'loading', facts: { eventCount: undefined } },
  { expected: 'loading', facts: { connection: undefined, eventCount: undefined } },
  {
    expected: 'noSyncedCalendars',
    facts: { connection: { ...connection, calendars: [{ ...calendar, isEnabled: false }] } },
  },
  { expected: 'failed', facts: { hasFailed: true, eventCount: undefined } },
  { expected: 'needsReconnect', facts: { hasFailed: true, isReconnectAsked: true } },
  { expected: 'needsReconnect', facts: { connection: { ...connection, status: 'revoked' as const } } },
  {
    expected: 'notConnected',
    facts: { connection: { status: 'not_connected' as const, calendars: [] }, hasFailed: true },
  },
])('the layer is $expected with $facts', ({ expected, facts }) =>
  expect(getLayerStatus({ ...answered, ...facts })).toBe(expected),
)

test.each([
  { status: 'loaded', isRefreshing: false, lastSyncedAt: 40_001, key: 'syncedJustNow' },
  { status: 'loaded', isRefreshing: false, lastSyncedAt: 40_000, key: 'syncedAgo', since: 40_000 },
  { status: 'loaded', isRefreshing: true, lastSyncedAt: 40_000, key: 'syncing' },
  { status: 'empty', isRefreshing: true, lastSyncedAt: null, key: 'syncing' },
  { status: 'failed', isRefreshing: true, lastSyncedAt: 40_000, key: 'failed' },
] as const)('$status, refreshing $isRefreshing, reads $key', ({ key, since, ...facts }) =>
  expect(getLayerStatusLabel({ ...facts, now: 100_000 })).toEqual({
    key: `visits.calendar.layer.${key}`,
    since,
  }),
)
