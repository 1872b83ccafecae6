import type { Call } from '../../core/server/call.ts'
import { canOpenPatient, type EditStamp, type StoredUser } from '../../core/people/people.ts'
import { refuse } from '../../core/server/refusal.ts'
import type { World } from '../../core/world/world.ts'
import type { StoredPatient } from './stored.ts'

/** Disabled patients stand in lists, too, but nobody may open them. */
export function isListed(world: World, user: StoredUser, patient: StoredPatient): boolean {
  return canOpenPatient(world, user, { ...patient, is_enabled: true })
}

/** The patient of the path: 404 when it belongs to another workspace, 403 when the user may not open it. */
export function openPatientOf(call: Call): StoredPatient {
  const { world, user } = call
  const patient = world.collection('patients').get(call.id())
  if (patient?.team_id !== user.team_id) return refuse('not_found')
  return canOpenPatient(world, user, patient) ? patient : refuse('forbidden')
}

/** Who changes a record now, and when. */
export function stamp({ world, user }: Call): EditStamp {
  return { edited_at: world.clock.time(), edited_by: { id: user.id, name: user.name } }
}
