import type { Context, Hono } from 'hono'
import { Answer } from './answers.ts'
import { Call, type Environment } from './call.ts'
import { dropConnection } from './drop-connection.ts'
import { Refusal, refuse } from './refusal.ts'
import { roleOf } from '../people/people.ts'
import { checkCrossSiteToken } from '../people/sessions.ts'
import type { World } from '../world/world.ts'

type Endpoint = (call: Call) => unknown

type Guard = (call: Call) => unknown
type Register = (path: string, endpoint: Endpoint) => void
type Methods = Record<'get' | 'post' | 'put' | 'patch' | 'delete', Register>

/**
 * Registers endpoints below `/api`. What they return becomes the answer: a record 200, `created(record)` 201,
 * nothing 204, `paged(…)` a page, a `Response` itself. What they refuse becomes the error answer.
 */
export type Api = Methods & {
  /** No session needed. Calls that open one check the cross-site token themselves. */
  open: Methods
  /** Neither session nor cross-site token. */
  unguarded: Methods
}

export function createApi(app: Hono<Environment>, world: World): Api {
  const methods = (...guards: Guard[]): Methods => {
    const on =
      (method: string): Register =>
      (path, endpoint) =>
        void app.on(method, `/api/${path}`, (context) => answer(world, context, guards, endpoint))
    return { get: on('GET'), post: on('POST'), put: on('PUT'), patch: on('PATCH'), delete: on('DELETE') }
  }
  return {
    ...methods(requireSession, checkCrossSiteToken, requireClinicalRole),
    open: methods((call) => call.session && checkCrossSiteToken(call)),
    unguarded: methods(),
  }
}

function requireSession(call: Call): void {
  if (!call.visitor) refuse('unauthenticated')
}

/** Each patient and each visit knows by itself to whom it is open. */
const CLINICAL_WORK = /^\/api\/((chats|note-templates|projects)\b|(patients|visits)$)/

/** An IT admin has no page from which any of this could come, but may have had one yesterday. */
function requireClinicalRole({ world, user, context }: Call): void {
  const isWork = context.req.method !== 'GET' && CLINICAL_WORK.test(context.req.path)
  if (isWork && roleOf(world, user) === 'it_admin') refuse('forbidden')
}

async function answer(
  world: World,
  context: Context<Environment>,
  guards: Guard[],
  endpoint: Endpoint,
): Promise<Response> {
  const call = new Call(world, context, await readJson(context))
  for (const guard of guards) guard(call)
  const { lifetime } = world
  const result = await endpoint(call)
  // The world that this call belongs to is gone: answering from it would mix two tests.
  if (lifetime.signal.aborted) return dropConnection(context)
  return toResponse(context, result)
}

function toResponse(context: Context, result: unknown): Response {
  if (result instanceof Response) return result
  if (result === undefined) return context.body(null, 204)
  if (!(result instanceof Answer)) return Response.json({ data: result })
  const { data, meta, status } = result
  return Response.json(meta ? { data, meta } : { data }, { status })
}

/** Hono keeps what it has read, so the log and the endpoint may both ask. */
export async function readJson(context: Context): Promise<unknown> {
  if (!context.req.header('Content-Type')?.includes('json')) return undefined
  const text = await context.req.text()
  if (text === '') return undefined
  try {
    return JSON.parse(text)
  } catch {
    throw new Refusal('validation_failed', { message: 'The body is not JSON.' })
  }
}
