import { without } from '../world/collection.ts'
import { roleOf, seesEveryPatient, type StoredUser, teamOf } from './people.ts'
import type { World } from '../world/world.ts'

/** The answer record of a user: without what is hidden, with what the workspace decides. */
export function toUser(world: World, stored: StoredUser) {
  const team = teamOf(world, stored)
  const role = roleOf(world, stored)
  return {
    ...without(
      stored,
      'paused_team_id',
      'password',
      'one_time_code',
      'pipeline',
      'max_session_seconds',
      'gmail_offered',
      'dictionary',
      'is_deleted',
    ),
    ...countsOf(world, stored),
    ...(team.kind === 'clinic' && { baa_accepted_at: team.baa_accepted_at, baa_source: 'scribe' }),
    mcp_enabled: role !== 'it_admin',
    team_kind: team.kind,
    team_name: team.name,
    team_role: role,
    sees_every_patient: seesEveryPatient(world, stored),
    clinicians_see_every_patient: team.clinicians_see_every_patient,
  }
}

function countsOf(world: World, { id }: StoredUser) {
  const isOwn = ({ user_id }: { user_id: number | null }) => user_id === id
  return {
    templates_count: world.collection('note_templates').filter(isOwn).length,
    total_visits_count: world.collection('visits').filter(isOwn).length,
  }
}
