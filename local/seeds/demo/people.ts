import type { Role, StoredTeam, StoredUser } from '../../core/people.ts'
import type { World } from '../../core/world.ts'
import { settledUser } from '../new-user.ts'

/** Everybody who can sign in, with the workspaces they work in. */
export function people(world: World): { owner: StoredUser; solo: StoredUser } {
  const riverside = team(world, 1, 'clinic', 'Riverside Clinic')
  const owner = member(world, riverside, 1, 'owner', 'Olivia Reyes', 'owner')
  member(world, riverside, 2, 'owner2', 'Samuel Okafor', 'owner')
  member(world, riverside, 3, 'admin', 'Priya Nair', 'clinical_admin')
  member(world, riverside, 4, 'clinician', 'Daniel Brandt', 'clinician')
  member(world, riverside, 5, 'it', 'Marta Lindqvist', 'it_admin')
  const solo = settledUser(world, {
    id: 6,
    name: 'Grace Whitfield',
    email_address: 'solo@demo.example',
    team_id: team(world, 6, 'individual', null).id,
    pipeline: 'prerecorded',
    max_session_seconds: 3600,
    has_sorvanta_account: true,
    gmail_offered: true,
  })
  return { owner, solo }
}

function team(world: World, id: number, kind: StoredTeam['kind'], name: string | null): StoredTeam {
  return world.collection('teams').put({
    id,
    kind,
    name,
    created_at: world.clock.time(-200 * 86_400_000),
    clinicians_see_every_patient: false,
    ended_at: null,
    deletion_scheduled_at: null,
    deletes_at: null,
  })
}

function member(
  world: World,
  { id: team_id }: StoredTeam,
  id: number,
  address: string,
  name: string,
  role: Role,
) {
  const user = settledUser(world, { id, name, email_address: `${address}@demo.example`, team_id })
  world.collection('team_members').put({ id, team_id, user_id: id, role, joined_at: user.created_at })
  return user
}
