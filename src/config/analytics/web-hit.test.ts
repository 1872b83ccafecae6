/*
 * Checks how a hit moves a session on and how it is written into a query. Both functions get their
 * session and the first also its time, so no clock or storage needs faking.
 */
import { expect, test } from 'vitest'
import { nextWebSession, writeHit } from './web-hit'

/**
 * The odd 500 ms show that a session id is cut down to whole seconds: `1700000000`.
 */
const now = 1_700_000_000_500
const halfAnHour = 1_800_000
/**
 * Last active exactly 1,800,000 ms ago, which still counts as the same session; one millisecond
 * more begins the next.
 */
const stored = { sessionId: '1699990000', sessionCount: 3, hitCount: 7, lastActivity: now - halfAnHour }

test.each([
  ['goes on for half an hour', stored, { ...stored, hitCount: 8, lastActivity: now }],
  [
    'ends after half an hour without a hit',
    { ...stored, lastActivity: now - halfAnHour - 1 },
    { sessionId: '1700000000', sessionCount: 4, hitCount: 1, lastActivity: now },
  ],
  [
    'begins where none can be read',
    undefined,
    { sessionId: '1700000000', sessionCount: 1, hitCount: 1, lastActivity: now },
  ],
])('a session %s', (_, before, after) => {
  expect(nextWebSession(before, now)).toEqual(after)
})

test('a hit tells numbers, words and the person apart, and leaves out what is unknown', () => {
  const hit = {
    measurementId: 'G-1',
    clientId: '5.17',
    name: 'session_created',
    location: 'https://halvend.com/',
    session: stored,
    properties: { visit_id: 0, is_new: false, source: 'app', reason: null, platform: undefined },
    user: { id: '9', properties: { account_age_days: 4, has_extension: true } },
  }
  // `_p` is random, so it is taken out and only its range is checked.
  const { _p, ...query } = Object.fromEntries(writeHit(hit))
  expect(Number(_p)).toBeLessThan(1_000_000_000)
  expect(query).toEqual({
    v: '2',
    tid: 'G-1',
    cid: '5.17',
    en: 'session_created',
    dl: 'https://halvend.com/',
    sid: '1699990000',
    sct: '3',
    seg: '1',
    _s: '7',
    uid: '9',
    'epn.visit_id': '0',
    'ep.is_new': 'false',
    'ep.source': 'app',
    'upn.account_age_days': '4',
    'up.has_extension': 'true',
  })
})
