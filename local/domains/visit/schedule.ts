import { refuse } from '../../core/server/refusal.ts'
import type { World } from '../../core/world/world.ts'
import type { StoredVisit } from './stored.ts'

type Slot = Pick<StoredVisit, 'user_id' | 'start_date' | 'end_date'> & { id?: number }

const USUAL_LENGTH_MS = 30 * 60_000

/** Two visits planned for the same time are a mistake; one that begins now may overlap. */
export function checkSchedule(world: World, slot: Slot): void {
  if (Date.parse(slot.start_date) <= world.clock.now()) return
  const isTaken = (visit: StoredVisit) =>
    visit.id !== slot.id &&
    visit.user_id === slot.user_id &&
    visit.status === 'pending' &&
    !visit.trashed_at &&
    Date.parse(visit.start_date) < endOf(slot) &&
    Date.parse(slot.start_date) < endOf(visit)
  if (world.collection('visits').find(isTaken)) refuse('visit_schedule_conflict')
}

function endOf({ start_date, end_date }: Slot): number {
  return end_date ? Date.parse(end_date) : Date.parse(start_date) + USUAL_LENGTH_MS
}
