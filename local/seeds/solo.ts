/*
 * Creates a team and a settled user in it, both with id 6; fields in `known` come last and win.
 */
import type { StoredUser } from '../core/people/people.ts'
import { newTeam } from '../core/people/teams.ts'
import type { World } from '../core/world/world.ts'
import { settledUser } from './new-user.ts'

/** Grace Whitfield, who works alone. */
export function solo(world: World, known: Partial<StoredUser> = {}): StoredUser {
  return settledUser(world, {
    id: 6,
    name: 'Grace Whitfield',
    email_address: 'solo@demo.example',
    team_id: newTeam(world, { id: 6 }).id,
    ...known,
  })
}
