import { z } from 'zod'

/** The rules of a web-analytics hit: how visits are counted, and how a hit is written into its address. */

const SESSION_IDLE_MS = 30 * 60_000

export const webSession = z.object({
  sessionId: z.string(),
  sessionCount: z.number(),
  hitCount: z.number(),
  /** Time of the last hit, in ms. */
  lastActivity: z.number(),
})
export type WebSession = z.infer<typeof webSession>

export type HitProperties = Record<string, string | number | boolean | null | undefined>

/** The session that a hit at this time belongs to, the hit counted. */
export function nextWebSession(session: WebSession | undefined, now: number): WebSession {
  if (session && now - session.lastActivity <= SESSION_IDLE_MS) {
    return { ...session, hitCount: session.hitCount + 1, lastActivity: now }
  }
  return {
    sessionId: inSeconds(now),
    sessionCount: (session?.sessionCount ?? 0) + 1,
    hitCount: 1,
    lastActivity: now,
  }
}

export const newWebClientId = (now: number) => `${randomBelow(10_000_000_000)}.${inSeconds(now)}`

interface Hit {
  measurementId: string
  clientId: string
  name: string
  location: string
  session: WebSession
  properties: HitProperties
  user?: { id: string; properties: HitProperties }
}

export function writeHit({ measurementId, clientId, name, location, session, properties, user }: Hit) {
  const query = new URLSearchParams({
    v: '2',
    tid: measurementId,
    cid: clientId,
    en: name,
    dl: location,
    sid: session.sessionId,
    sct: String(session.sessionCount),
    seg: '1',
    _s: String(session.hitCount),
    _p: String(randomBelow(1_000_000_000)),
  })
  if (user) query.set('uid', user.id)
  appendProperties(query, 'ep', properties)
  if (user) appendProperties(query, 'up', user.properties)
  return query
}

/** Numbers are told apart by an `n`: `epn.visit_id` beside `ep.source`. */
function appendProperties(query: URLSearchParams, prefix: 'ep' | 'up', properties: HitProperties) {
  for (const [key, value] of Object.entries(properties)) {
    if (value === null || value === undefined) continue
    query.set(`${prefix}${typeof value === 'number' ? 'n' : ''}.${key}`, String(value))
  }
}

const inSeconds = (time: number) => String(Math.floor(time / 1000))
const randomBelow = (limit: number) => Math.floor(Math.random() * limit)
