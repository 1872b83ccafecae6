import type { Call } from '../../core/server/call.ts'
import { canSeeVisit, roleOf, type StoredUser } from '../../core/people/people.ts'
import { refuse } from '../../core/server/refusal.ts'
import type { World } from '../../core/world/world.ts'
import type { StoredVisit } from './stored.ts'

export function isVisible(world: World, user: StoredUser, visit: StoredVisit): boolean {
  return canSeeVisit(world, user, visit, world.collection('patients').get(visit.patient_id))
}

/** The visit of the path, when the user may see it and it is not in the trash; else 404. */
export function visitOf(call: Call): StoredVisit {
  const visit = call.world.collection('visits').get(call.id())
  return visit && !visit.trashed_at && isVisible(call.world, call.user, visit) ? visit : refuse('not_found')
}

/** Only who records a visit changes its recording, transcript and personal notes; others get 403. */
export function ownVisitOf(call: Call): StoredVisit {
  const visit = visitOf(call)
  return visit.user_id === call.user.id ? visit : refuse('forbidden')
}

/** Owners and clinical admins look after everybody's records. */
export function managesRecords(world: World, user: StoredUser): boolean {
  return ['owner', 'clinical_admin'].includes(roleOf(world, user))
}
