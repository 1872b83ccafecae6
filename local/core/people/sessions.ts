import { randomBytes } from 'node:crypto'
import type { Context } from 'hono'
import { deleteCookie, getCookie, setCookie } from 'hono/cookie'
import type { Call, Environment } from '../server/call.ts'
import type { Session } from './people.ts'
import { refuse } from '../server/refusal.ts'
import type { World } from '../world/world.ts'

const SESSION_COOKIE = 'halvend_session'
const CROSS_SITE_COOKIE = 'XSRF-TOKEN'
const SAFE_METHODS = ['GET', 'HEAD', 'OPTIONS']

/** One-time values begin with a letter: the client's router turns text that looks like JSON into numbers. */
export function newSecret(): string {
  return `k${randomBytes(18).toString('base64url')}`
}

/** The desktop brings a bearer token; its cookies count for nothing. */
function isCookieClient(context: Context): boolean {
  return !context.req.header('Authorization') && context.req.header('X-Client') !== 'desktop'
}

export function findSession(world: World, context: Context<Environment>): Session | undefined {
  const sessions = world.collection('sessions')
  if (isCookieClient(context)) return sessions.get(getCookie(context, SESSION_COOKIE))
  const token = /^Bearer (.+)$/i.exec(context.req.header('Authorization') ?? '')?.[1]
  const session = sessions.get(token)
  return session?.kind === 'bearer' ? session : undefined
}

/** Safari takes no `Secure` cookie from `http://localhost`; all others do. */
const isSafari = (userAgent = '') => /Safari\//.test(userAgent) && !/Chrom(e|ium)\//.test(userAgent)

export function giveCookie(
  context: Context,
  name: string,
  value: string,
  options: { httpOnly: boolean; maxAge?: number },
): void {
  const secure = !isSafari(context.req.header('User-Agent'))
  setCookie(context, name, value, { ...options, secure, sameSite: 'Lax', path: '/' })
}

/** Signs a browser in. The session that it had before ends. */
export function openCookieSession(call: Call, userId: number): void {
  const { world, context } = call
  const sessions = world.collection('sessions')
  sessions.remove(getCookie(context, SESSION_COOKIE) ?? '')
  const session = sessions.put({
    id: newSecret(),
    kind: 'cookie',
    user_id: userId,
    opened_at: world.clock.time(),
  })
  giveCookie(context, SESSION_COOKIE, session.id, { httpOnly: true })
  giveCrossSiteToken(context)
}

/** Signs a desktop in; the answer is its token. */
export function openBearerSession(world: World, userId: number): string {
  const session: Session = { id: newSecret(), kind: 'bearer', user_id: userId, opened_at: world.clock.time() }
  return world.collection('sessions').put(session).id
}

export function closeSession(call: Call): void {
  if (call.session) call.world.collection('sessions').remove(call.session.id)
  if (call.session?.kind === 'cookie') deleteCookie(call.context, SESSION_COOKIE, { path: '/' })
}

/** The page reads this cookie and sends it back in `X-XSRF-TOKEN`. Its "=" shows whether it was decoded. */
export function giveCrossSiteToken(context: Context): void {
  giveCookie(context, CROSS_SITE_COOKIE, `${newSecret()}==`, { httpOnly: false })
}

/** Asked for on every write by cookie session, and by the calls that open one. */
export function checkCrossSiteToken({ context }: Call): void {
  if (SAFE_METHODS.includes(context.req.method) || !isCookieClient(context)) return
  const expected = getCookie(context, CROSS_SITE_COOKIE)
  if (!expected || context.req.header('X-XSRF-TOKEN') !== expected) refuse('csrf_mismatch')
}
