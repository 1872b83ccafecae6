/*
 * Builds the Hono app and the middleware that each request passes before an endpoint sees it. A
 * request leaves its session and its rule in the context, where Call reads them, and its entry in
 * the world's log. The rule may delay, hold, replace or lose the answer. Refusals and other errors
 * end in one error envelope. The order of registration is the order of execution, so moving a line
 * changes behaviour.
 */
import { setTimeout as sleep } from 'node:timers/promises'
import { gunzipSync } from 'node:zlib'
import { type Context, Hono, type MiddlewareHandler } from 'hono'
import { cors } from 'hono/cors'
import { type Environment } from './call.ts'
import { dropConnection } from './drop-connection.ts'
import { isLocalHost } from './hosts.ts'
import { Refusal, refuse, statusOfCode } from './refusal.ts'
import { readJson } from './routes.ts'
import type { Rule } from '../world/rules.ts'
import { findSession } from '../people/sessions.ts'
import type { World } from '../world/world.ts'

/**
 * What happens around every endpoint, from outside in: foreign hosts are turned away, other origins let in, the
 * session found, the call logged, the rule of a test applied, maintenance answered.
 */
export function createApp(world: World): Hono<Environment> {
  const app = new Hono<Environment>()
  app.onError(toErrorResponse)
  app.notFound(() => new Refusal('not_found').toResponse())
  app.use(refuseForeignHosts)
  app.use('/storage/*', cors(CORS))
  app.use('/collect/*', cors(CORS))
  app.use(cors({ ...CORS, allowHeaders: ALLOWED_HEADERS }))
  // This has to come before the logging below, which reads the body as JSON and could not parse
  // gzip.
  app.use('/api/*', takeCompressed)
  app.use(async (context, next) => {
    // Control calls are neither logged nor matched against rules, so they use up no rule meant for
    // the program under test.
    if (isControl(context)) return next()
    const session = findSession(world, context)
    context.set('session', session)
    const on = `${context.req.method} ${context.req.path}`
    const userId = session?.user_id ?? null
    // The entry is added before the rule is applied, so a request that is still held already
    // shows, with status null.
    const entry = world.log.add({
      kind: 'request',
      on,
      user_id: userId,
      status: null as number | null,
      // A stored file is nobody's request, whatever is in it.
      body: context.req.path.startsWith('/storage/') ? undefined : await readJson(context),
    })
    const rule = world.rules.take(on, userId)
    context.set('rule', rule)
    const response = await underRule(world, context, rule, next)
    // No response from underRule means that the endpoint's own stands in context.res.
    entry.status = response ? statusInLog(response) : context.res.status
    return response
  })
  // Maintenance lies inside the rule: a rule that answers by itself wins over it, and the 503-like
  // refusal is logged as any other answer.
  app.use('/api/*', async (context, next) => {
    if (!world.settings.maintenance || context.req.path === '/api/app-status') return next()
    return refuse('maintenance', { message: world.settings.maintenance_message ?? undefined })
  })
  return app
}

const ALLOWED_HEADERS = [
  'Content-Type',
  'Accept',
  'Authorization',
  'X-XSRF-TOKEN',
  'X-Client',
  'X-App-Version',
  'Content-Range',
  'Content-Encoding',
  'sentry-trace',
  'baggage',
]

const CORS = {
  // Browsers reject the wildcard `*` together with credentials, so the caller's own origin is
  // echoed.
  origin: (origin: string) => origin,
  credentials: true,
  exposeHeaders: ['Retry-After', 'Range', 'Accept-Encoding', 'Date'],
  maxAge: 600,
}

const refuseForeignHosts: MiddlewareHandler = async (context, next) => {
  if (isLocalHost(context.req.header('Host'))) return next()
  return context.text('These services answer only this machine.', 403)
}

const takeCompressed: MiddlewareHandler = async (context, next) => {
  const { raw } = context.req
  if (raw.headers.get('Content-Encoding') === 'gzip') {
    const body = gunzipSync(await raw.arrayBuffer())
    const { url, method, headers } = raw
    // A body can be read only once, so the unpacked one travels in a new request.
    context.req.raw = new Request(url, { method, headers, body })
  }
  await next()
  context.header('Accept-Encoding', 'gzip')
}

function isControl(context: Context): boolean {
  return context.req.path === '/__local' || context.req.path.startsWith('/__local/')
}

async function underRule(
  world: World,
  context: Context<Environment>,
  rule: Rule | undefined,
  next: () => Promise<void>,
): Promise<Response | undefined> {
  // The order matters: wait, hold, drop, answer in the endpoint's place, and only then run the
  // endpoint. With `lose` the endpoint has done its work and just the answer goes missing.
  if (rule?.delay_ms) await sleep(rule.delay_ms)
  const how = await new Promise((resolve) => world.rules.whenReleased(rule, resolve))
  if (how === 'dropped' || rule?.status === 0) return dropConnection(context)
  // A rule with only a delay falls through to the endpoint, while `body: null` counts as an
  // answer, since only undefined means absent.
  if (rule && (rule.status ?? rule.code ?? rule.body) !== undefined) return answerOfRule(rule)
  await next()
  return rule?.lose ? dropConnection(context) : undefined
}

const CODE_OF_STATUS: Record<number, string> = {
  401: 'unauthenticated',
  403: 'forbidden',
  404: 'not_found',
  419: 'csrf_mismatch',
  422: 'validation_failed',
  429: 'too_many_requests',
}

function answerOfRule(rule: Rule): Response {
  const { message, fields } = rule
  const status = rule.status ?? (rule.code ? statusOfCode(rule.code) : 200)
  const headers = status === 429 ? { 'Retry-After': '1', ...rule.headers } : rule.headers
  if (rule.body !== undefined) return Response.json(rule.body, { status, headers })
  if (status < 400) return new Response(null, { status, headers })
  // Status 404 alone becomes `not_found`; a status outside the table, such as 503, becomes
  // `server_error`.
  const code = rule.code ?? CODE_OF_STATUS[status] ?? 'server_error'
  return new Refusal(code, { status, message, fields, headers }).toResponse()
}

function statusInLog(response: Response): number {
  // A dropped connection is logged as 0, the same number that a rule uses to ask for one.
  return response.headers.has('x-hono-already-sent') ? 0 : response.status
}

function toErrorResponse(error: Error): Response {
  if (error instanceof Refusal) return error.toResponse()
  console.error(error)
  return new Refusal('server_error', { status: 500, message: error.message }).toResponse()
}
