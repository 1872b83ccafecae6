import type { Module } from '../core/module.ts'
import { roleOf, seesEveryPatient, type StoredUser, teamOf } from '../core/people.ts'
import type { World } from '../core/world.ts'

export const user: Module = ({ api, world }) => {
  api.get('me', ({ user }) => toUser(world, user))
  api.get('me/entitlements', ({ user }) => ({ max_session_seconds: user.max_session_seconds }))
}

/** The answer record: without what is hidden, with what the workspace decides. */
function toUser(world: World, stored: StoredUser) {
  const {
    password: _,
    one_time_code: __,
    pipeline: ___,
    max_session_seconds,
    gmail_offered,
    ...shown
  } = stored
  const team = teamOf(world, stored)
  const role = roleOf(world, stored)
  return {
    ...shown,
    templates_count: 0,
    total_visits_count: 0,
    mcp_enabled: role !== 'it_admin',
    team_kind: team.kind,
    team_name: team.name,
    team_role: role,
    sees_every_patient: seesEveryPatient(world, stored),
    clinicians_see_every_patient: team.clinicians_see_every_patient,
  }
}
