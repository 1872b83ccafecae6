import { newSecret } from './sessions.ts'
import type { World } from '../world/world.ts'

export type OneTimeCode = { id: string; purpose: string; subject: string; expires_at: number }

/** A code that stands for `subject` (an address, an id) once, for a while. */
export function giveCode(world: World, purpose: string, subject: string, lifetimeMs: number): string {
  const expires_at = world.clock.now() + lifetimeMs
  return world.collection('one_time_codes').put({ id: newSecret(), purpose, subject, expires_at }).id
}

/** What the code stood for; undefined when it is unknown, used, too old or for something else. */
export function redeemCode(world: World, purpose: string, id: string): string | undefined {
  const codes = world.collection('one_time_codes')
  const code = codes.get(id)
  if (code?.purpose !== purpose) return undefined
  codes.remove(id)
  return code.expires_at > world.clock.now() ? code.subject : undefined
}
