/*
 * Gives tests and people a way to steer the world from outside and to look into it. A posted
 * operation, or a list of them, is checked against the schemas here and then carried out by `run`
 * on the world's clock, rules, connections or records. Reading and setting share `locate`, which
 * turns a path into a collection and an id. Answers are plain JSON without the envelope of the
 * endpoints, and problems come back as 400 or 404 with a `problem` text.
 */
import type { Hono } from 'hono'
import { z } from 'zod'
import type { Environment } from './call.ts'
import { toPattern } from '../world/rules.ts'
import type { World } from '../world/world.ts'

/** `POST /__local` switches everything for tests and people; `/__local/state/…` and `/__local/log` look inside. */
export function control(app: Hono<Environment>, world: World): void {
  app.post('/__local', async (context) => {
    const body = await context.req.json<unknown>().catch(() => undefined)
    // The whole list is checked before the first operation runs, so a malformed one changes
    // nothing. An operation that throws while running, however, leaves those before it in effect.
    const operations = z.array(OPERATION).safeParse(Array.isArray(body) ? body : [body])
    if (!operations.success) return context.json({ problem: z.prettifyError(operations.error) }, 400)
    try {
      // Results stand in the order of the operations; null fills the place of one that returns
      // nothing, as undefined has no form in JSON.
      return context.json(operations.data.map((operation) => run(world, operation) ?? null))
    } catch (error) {
      return context.json({ problem: error instanceof Error ? error.message : String(error) }, 400)
    }
  })

  app.get('/__local/state/:path{.+}', (context) => {
    const found = recordAt(world, context.req.param('path'))
    return found === undefined ? context.json({ problem: 'Nothing there.' }, 404) : context.json(found)
  })

  app.get('/__local/log', (context) => {
    const { on, since, kind } = context.req.query()
    const since_ms = since ? Date.parse(since) : -Infinity
    const pattern = on ? toPattern(on) : undefined
    const entries = world.log.all().filter((entry) => {
      const isWanted = (!kind || entry.kind === kind) && Date.parse(entry.at) >= since_ms
      // Entries without `on`, such as mails, drop out as soon as a pattern is given.
      return isWanted && (!pattern || ('on' in entry && pattern.test(entry.on)))
    })
    return context.json(entries)
  })
}

/**
 * Strict objects turn a misspelt key into a 400 instead of a rule that silently does less.
 */
const RULE = z.strictObject({
  on: z.string().regex(/^(\*|[A-Z]+) \S+$/, 'A method and a path, such as "PUT /api/visits/*".'),
  user: z.int().optional(),
  skip: z.int().optional(),
  times: z.int().optional(),
  delay_ms: z.number().optional(),
  hold: z.boolean().optional(),
  status: z.int().optional(),
  code: z.string().optional(),
  message: z.string().optional(),
  fields: z.record(z.string(), z.array(z.string())).optional(),
  headers: z.record(z.string(), z.string()).optional(),
  body: z.unknown().optional(),
  lose: z.boolean().optional(),
  script: z.string().optional(),
  pace_ms: z.number().optional(),
  cut_after: z.int().positive().optional(),
  close: z.strictObject({ code: z.int(), reason: z.string().default('') }).optional(),
})

/**
 * Both forms end as milliseconds: 1000 and "1970-01-01T00:00:01Z" are the same moment.
 */
const moment = z.union([z.number(), z.iso.datetime({ offset: true }).transform((text) => Date.parse(text))])

const OPERATION = z.union([
  z.strictObject({ reset: z.strictObject({ seed: z.string().optional(), at: moment.optional() }) }),
  z.strictObject({ set: z.strictObject({ path: z.string(), value: z.unknown() }) }),
  z.strictObject({ rule: RULE }),
  z.strictObject({ release: z.strictObject({ on: z.string().optional() }) }),
  z.strictObject({
    clock: z.strictObject({
      by_ms: z.number().optional(),
      at: moment.optional(),
      frozen: z.boolean().optional(),
    }),
  }),
  z.strictObject({
    push: z.strictObject({ to: z.string(), event: z.string().optional(), data: z.unknown() }),
  }),
])

type Operation = z.output<typeof OPERATION>

/**
 * Each schema of the union allows exactly one key, so the key alone tells the operation, and
 * `clock` is what remains after the other five.
 */
function run(world: World, operation: Operation): unknown {
  if ('reset' in operation) return world.reset(operation.reset.seed, operation.reset.at)
  if ('set' in operation) return set(world, operation.set.path, operation.set.value)
  if ('rule' in operation) return world.rules.add(operation.rule)
  if ('release' in operation) return world.rules.release(operation.release.on)
  if ('push' in operation) return world.push(operation.push.to, operation.push.event, operation.push.data)
  const { by_ms, at, frozen } = operation.clock
  if (frozen !== undefined) world.clock.freeze(frozen)
  if (at !== undefined) world.clock.moveTo(at)
  // This comes after `at`, so the shift counts from the new time: `at` 1000 with `by_ms` 500 aims
  // at 1500.
  if (by_ms !== undefined) world.clock.moveTo(world.clock.now() + by_ms)
  return world.clock.time()
}

/** `settings`, `users` or `users/1`. */
function recordAt(world: World, path: string): unknown {
  if (path === 'settings') return world.settings
  const { collection, id } = locate(world, path)
  return id === undefined ? collection?.all() : collection?.get(id)
}

function set(world: World, path: string, value: unknown): unknown {
  if (path === 'settings') return merge(world.settings, value)
  const { collection, id } = locate(world, path)
  if (!collection) throw new Error(`There is no collection for "${path}".`)
  // Null deletes: `users` empties the collection, `users/1` removes one record.
  if (value === null) return id === undefined ? collection.clear() : void collection.remove(id)
  if (id === undefined) throw new Error(`"${path}" names no single record.`)
  // A record that does not exist yet starts from the collection's blank, so the value needs to
  // name only the fields that matter.
  const record = collection.get(id) ?? collection.put(collection.blank(id))
  merge(record, value)
  // The collection learns only the top-level keys that were given, not the nested ones.
  collection.wasSet(record, Object.keys(value ?? {}))
  return record
}

function locate(world: World, path: string) {
  const [name = '', ...rest] = path.split('/')
  // An id may itself contain slashes, so everything after the first one belongs to it.
  const text = rest.join('/')
  const collection = world.named(name)
  if (text === '') return { collection, id: undefined }
  const number = Number(text)
  // `users/1` means the number 1 unless a record is stored under the text "1". An id such as `1
  // visit-12` is no number and stays text.
  return { collection, id: Number.isInteger(number) && collection?.get(text) === undefined ? number : text }
}

/** Nested objects are merged too; lists and plain values take the place of the old ones. */
function merge(target: object, value: unknown): unknown {
  if (!isRecord(value)) throw new Error('The value must be an object.')
  for (const [key, next] of Object.entries(value)) {
    const old: unknown = Reflect.get(target, key)
    // Merging `{ a: { y: 3 } }` into `{ a: { x: 1, y: 2 } }` gives `{ a: { x: 1, y: 3 } }`. If
    // either side is a list or plain value, the new one replaces the old.
    if (isRecord(old) && isRecord(next)) merge(old, next)
    else Reflect.set(target, key, next)
  }
  return target
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}
