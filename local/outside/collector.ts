import { gunzipSync } from 'node:zlib'
import type { Module } from '../core/server/module.ts'
import { readEnvelope } from './sentry-envelope.ts'

type Event = { name: string; properties: unknown }

/** Error reports and usage events: unpacked into the log, where tests read them. */
export const collector: Module = ({ app, world }) => {
  const keep = (source: string, events: Event[]) => {
    for (const event of events) world.log.add({ kind: 'event', source, ...event })
  }

  app.post('/collect/api/:project/envelope/', async (context) => {
    keep('sentry', readEnvelope(unpacked(await context.req.arrayBuffer())))
    return context.json({})
  })

  app.post('/collect/g/collect', async (context) => {
    const shared = context.req.query()
    const lines = (await context.req.text()).split('\n').filter((line) => line !== '')
    const events = (lines.length > 0 ? lines : ['']).map((line) => ({
      ...shared,
      ...Object.fromEntries(new URLSearchParams(line)),
    }))
    keep(
      'ga4',
      events.map((properties) => ({ name: Reflect.get(properties, 'en') ?? '', properties })),
    )
    return context.body(null, 204)
  })

  app.post('/collect/*', async (context) => {
    const text = plain(unpacked(await context.req.arrayBuffer()).toString())
    const sent = readPostHog(text)
    // Not everything is an event: questions for switches tell about the person, too.
    keep('posthog', sent.length > 0 ? sent : [{ name: context.req.path, properties: text }])
    return context.json({})
  })

  // Without this answer the product records neither replays nor clicks.
  app.get('/collect/array/:project/config', (context) =>
    context.json({ sessionRecording: { endpoint: '/s/' }, autocapture_opt_out: false }),
  )

  app.get('/collect/*', (context) => context.json({}))
}

function unpacked(body: ArrayBuffer | Buffer): Buffer {
  const bytes = Buffer.isBuffer(body) ? body : Buffer.from(body)
  return bytes[0] === 0x1f && bytes[1] === 0x8b ? gunzipSync(bytes) : bytes
}

type PostHogEvent = { event: string; properties?: object; $set?: object; $set_once?: object }

/** One event, a list, or a `batch`. */
function readPostHog(text: string): Event[] {
  const sent: unknown = JSON.parse(text, unpackText)
  const isBatch = typeof sent === 'object' && sent !== null && 'batch' in sent
  const events: unknown[] = [isBatch ? sent.batch : sent].flat()
  return events.filter(isPostHogEvent).map(({ event, properties, $set, $set_once }) => ({
    name: event,
    properties: { ...properties, ...($set && { $set }), ...($set_once && { $set_once }) },
  }))
}

/** As base64 in a form, or without one when the page is being left. */
function plain(text: string): string {
  if (/^[[{]/.test(text)) return text
  const base64 = text.startsWith('data=') ? new URLSearchParams(text).get('data') : text
  return Buffer.from(base64 ?? '', 'base64').toString() || '[]'
}

/** Replays pack their pictures once more, into a text of bytes. */
const unpackText = (_: string, value: unknown): unknown =>
  typeof value === 'string' && value.startsWith('\u001f\u008b')
    ? JSON.parse(unpacked(Buffer.from(value, 'latin1')).toString())
    : value

function isPostHogEvent(value: unknown): value is PostHogEvent {
  return typeof value === 'object' && value !== null && 'event' in value
}
