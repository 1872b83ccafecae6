import { deflateSync, gzipSync } from 'node:zlib'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestServices } from '../core/world/test-services.ts'
import { collector } from './collector.ts'

let services: Awaited<ReturnType<typeof startTestServices>>
beforeAll(async () => {
  services = await startTestServices(collector)
})
afterAll(() => services.close())

const lines = (...values: unknown[]) => values.map((value) => JSON.stringify(value)).join('\n')
const replay = 'first line\nsecond line'
const packedReplay = Buffer.concat([Buffer.from('{"segment_id":0}\n'), deflateSync('[{"type":4}]')])
const event = { event: 'visit_started', properties: { type: 'in_person' } }

test.each([
  [
    'an error report, with an item of several lines in front',
    '/collect/api/1/envelope/?sentry_key=local',
    `${lines({}, { type: 'replay_recording', length: replay.length })}\n${replay}\n${lines({ type: 'event' }, { message: 'Oops' })}`,
    [
      ['sentry', 'replay_recording', { bytes: replay.length }],
      ['sentry', 'event', { message: 'Oops' }],
    ],
  ],
  [
    'the replay that goes with it',
    '/collect/api/1/envelope/',
    Buffer.concat([
      Buffer.from(`${lines({}, { type: 'replay_recording', length: packedReplay.length })}\n`),
      packedReplay,
    ]),
    [['sentry', 'replay_recording', [{ type: 4 }]]],
  ],
  [
    'a replay among the usage events',
    '/collect/s/',
    JSON.stringify({ event: '$snapshot', properties: { data: gzipSync('[4]').toString('latin1') } }),
    [['posthog', '$snapshot', { data: [4] }]],
  ],
  [
    'packed usage events',
    '/collect/batch/?compression=gzip-js',
    gzipSync(JSON.stringify({ batch: [event] })),
    [['posthog', 'visit_started', { type: 'in_person' }]],
  ],
  [
    'a usage event in a form',
    '/collect/e/',
    new URLSearchParams({ data: btoa(JSON.stringify(event)) }).toString(),
    [['posthog', 'visit_started', { type: 'in_person' }]],
  ],
  [
    'a usage event of a page that is being left',
    '/collect/e/?compression=base64',
    btoa(JSON.stringify({ ...event, $set: { plan: 'a' } })),
    [['posthog', 'visit_started', { type: 'in_person', $set: { plan: 'a' } }]],
  ],
  [
    'a question for switches',
    '/collect/flags/',
    '{"distinct_id":"7"}',
    [['posthog', '/collect/flags/', '{"distinct_id":"7"}']],
  ],
  [
    'page counts, one a line',
    '/collect/g/collect?v=2',
    'en=page_view\nen=login&ep.method=google',
    [
      ['ga4', 'page_view', { v: '2', en: 'page_view' }],
      ['ga4', 'login', { v: '2', en: 'login', 'ep.method': 'google' }],
    ],
  ],
])('%s is unpacked into the log', async (_what, path, body, expected) => {
  services.world.log.clear()
  await fetch(services.address + path, { method: 'POST', body })
  const events = services.world.log.all().filter((entry) => entry.kind === 'event')
  expect(events.map(({ source, name, properties }) => [source, name, properties])).toEqual(expected)
})
