import {
  requireRole,
  type Role,
  roleOf,
  type StoredTeam,
  type StoredTeamMember,
  type StoredUser,
} from './people.ts'
import { refuse } from '../server/refusal.ts'
import type { World } from '../world/world.ts'

/** A workspace: of someone who works alone, unless `known` says otherwise. */
export function newTeam(world: World, known: Partial<StoredTeam> = {}): StoredTeam {
  return world.collection('teams').put({
    id: world.newId('teams'),
    kind: 'individual',
    name: null,
    created_at: world.clock.time(),
    clinicians_see_every_patient: false,
    baa_accepted_at: null,
    ended_at: null,
    deletion_scheduled_at: null,
    deletes_at: null,
    ...known,
  })
}

/** The user works in the clinic from now on; their own workspace waits. */
export function joinTeam(world: World, user: StoredUser, team: StoredTeam, role: Role): StoredTeamMember {
  user.paused_team_id = user.team_id
  user.team_id = team.id
  const joined_at = world.clock.time()
  return world.collection('team_members').add({ team_id: team.id, user_id: user.id, role, joined_at })
}

/** What the user recorded stays with the clinic. */
export function leaveTeam(world: World, membership: StoredTeamMember): void {
  world.collection('team_members').remove(membership.id)
  const user = world.collection('users').get(membership.user_id)
  if (!user) return
  user.team_id = user.paused_team_id ?? newTeam(world).id
  user.paused_team_id = null
  // The clinic's agreement covered them there.
  Object.assign(user, { baa_covered: user.baa_accepted_at !== null, baa_reaccept_by: null })
}

/** Members are managed by everyone but clinicians; owners only by owners. */
export function requireMemberManager(world: World, user: StoredUser, ...roles: Role[]): void {
  requireRole(world, user, 'owner', 'clinical_admin', 'it_admin')
  if (roles.includes('owner') && roleOf(world, user) !== 'owner') refuse('forbidden')
}

export function toMember(world: World, { id, user_id, role, joined_at }: StoredTeamMember) {
  const user = world.collection('users').get(user_id)
  return { id, user_id, name: user?.name ?? null, email: user?.email_address ?? null, role, joined_at }
}
