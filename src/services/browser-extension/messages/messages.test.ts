/*
 * Pins down how the message schemas treat input from a side that may be older or newer. The first
 * table shows what is mended while reading, the second what is refused outright. The three samples
 * above the tables are spread into cases, so that a case differs from its sample only in what it
 * is about.
 */
import { expect, test } from 'vitest'
import { appMessageSchema } from './app-messages'
import { extensionPushSchema } from './extension-pushes'
import { captureCallTabResponseSchema, pingResponseSchema } from './web-requests'

const capture = { type: 'capture-call-tab-result', status: 'ready', streamId: 'stream-1' }
const analytics = { event: 'extension_app_opened', platform: 'zoom' }
const state = { type: 'session-state', live: true, recordingStartedAt: 1_000 }

// Missing fields get their defaults and unknown capabilities are dropped, so versions can differ
// without losing the message. For impossible figures nullUnless needs a start above 0 and seconds
// of at least 0: 0 and -1 both become null, though 0 seconds would stand.
test.each([
  {
    promise: 'an old extension tells only its version',
    schema: pingResponseSchema,
    sent: { type: 'pong', version: '1.0.0' },
    read: { type: 'pong', version: '1.0.0', capabilities: [], pinned: null, shortcut: null },
  },
  {
    promise: 'a capability of a later version is left out',
    schema: pingResponseSchema,
    sent: { type: 'pong', version: '2.0', capabilities: ['call-detection', 'telepathy'], pinned: true },
    read: { type: 'pong', version: '2.0', capabilities: ['call-detection'], pinned: true, shortcut: null },
  },
  {
    promise: 'a captured tab without a platform',
    schema: captureCallTabResponseSchema,
    sent: capture,
    read: { ...capture, platform: null, output: null },
  },
  {
    promise: 'an alert that opened no popup',
    schema: extensionPushSchema,
    sent: { type: 'alert-applied', alertId: 'a' },
    read: { type: 'alert-applied', alertId: 'a', popupShown: false },
  },
  {
    promise: 'a start that has to be asked about',
    schema: extensionPushSchema,
    sent: { type: 'start-session-requested' },
    read: { type: 'start-session-requested', platform: null, autoStart: false },
  },
  {
    promise: 'impossible figures are no figures',
    schema: appMessageSchema,
    sent: { ...state, recordingStartedAt: 0, recordedSeconds: -1 },
    read: { ...state, recordingStartedAt: null, recordedSeconds: null },
  },
])('reads $promise', ({ schema, sent, read }) => {
  expect(schema.parse(sent)).toEqual(read)
})

// Defaults fill in only what is absent: a platform that is given but unknown fails instead of
// turning into null. The room is refused because the analytics variants are strict objects; a
// plain z.object would drop the key and accept the rest.
test.each([
  ['a capture without a stream', captureCallTabResponseSchema, { ...capture, streamId: '' }],
  ['a platform nobody knows', captureCallTabResponseSchema, { ...capture, platform: 'telephone' }],
  ['a state told in words', appMessageSchema, { ...state, live: 'yes' }],
  ['an alert of no kind', appMessageSchema, { type: 'app-alert', alertId: 'a', alert: { kind: 'x', at: 1 } }],
  ['a bare text', appMessageSchema, 'app-hello'],
  [
    'an event that carries a room along',
    extensionPushSchema,
    { type: 'extension-analytics', analytics: { ...analytics, room: 'abc-defg-hij' } },
  ],
])('refuses %s', (_what, schema, sent) => {
  expect(schema.safeParse(sent).success).toBe(false)
})
