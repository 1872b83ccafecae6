import type { HttpBindings } from '@hono/node-server'
import type { Context } from 'hono'
import { z } from 'zod'
import type { Session, StoredUser } from '../people/people.ts'
import { type Fields, refuse } from './refusal.ts'
import type { Rule } from '../world/rules.ts'
import type { World } from '../world/world.ts'

export type Environment = { Bindings: HttpBindings; Variables: { session?: Session; rule?: Rule } }

/** One request, as an endpoint sees it. */
export class Call {
  readonly world: World
  readonly context: Context<Environment>
  /** The parsed JSON body; undefined when there is none. */
  readonly body: unknown

  constructor(world: World, context: Context<Environment>, body: unknown) {
    this.world = world
    this.context = context
    this.body = body
  }

  get session(): Session | undefined {
    return this.context.get('session')
  }

  /** The rule of a test for this call, for what only the endpoint can do: `script`, `pace_ms`, `cut_after`. */
  get rule(): Rule | undefined {
    return this.context.get('rule')
  }

  /** Undefined where no session is needed and there is none. */
  get visitor(): StoredUser | undefined {
    return this.world.collection('users').get(this.session?.user_id)
  }

  get user(): StoredUser {
    return this.visitor ?? refuse('unauthenticated')
  }

  /** A whole number of the path; everything else is 404. */
  id(name = 'id'): number {
    const text = this.text(name)
    return /^\d{1,15}$/.test(text) ? Number(text) : refuse('not_found')
  }

  /** A text of the path. */
  text(name: string): string {
    return this.context.req.param(name) ?? refuse('not_found')
  }

  /** The body, checked; 422 with the marked fields when it does not fit. Unknown keys are left out. */
  read<Schema extends z.ZodType>(schema: Schema): z.output<Schema> {
    return check(schema, this.body ?? {})
  }

  /** A multipart body. */
  form(): Promise<FormData> {
    return this.context.req.formData()
  }

  /** Plain parameters of the query, checked. */
  query<Shape extends z.ZodRawShape>(shape: Shape): z.output<z.ZodObject<Shape>> {
    return check(z.object(shape), this.context.req.query())
  }

  /** `filter[name]=…` parameters. An unknown one is 422, so that a typing error shows. */
  filters<Shape extends z.ZodRawShape>(shape: Shape) {
    const given: Record<string, string> = {}
    for (const [key, value] of Object.entries(this.context.req.query())) {
      const name = /^filter\[(.+)\]$/.exec(key)?.[1]
      if (name && value !== '') given[name] = value
    }
    return check(z.object(shape).partial().strict(), given)
  }
}

export function check<Schema extends z.ZodType>(schema: Schema, value: unknown): z.output<Schema> {
  const result = schema.safeParse(value)
  if (result.success) return result.data
  const fields: Fields = {}
  for (const issue of result.error.issues) {
    const names = issue.code === 'unrecognized_keys' ? issue.keys : [issue.path.join('.')]
    for (const name of names) (fields[name] ??= []).push(issue.message)
  }
  return refuse('validation_failed', { message: 'Check the marked fields.', fields })
}
