import type { World } from '../core/world/world.ts'
import { systemTemplates } from './demo/note-templates.ts'
import { solo } from './solo.ts'

/** One clinician who has signed everything and done nothing yet. */
export function empty(world: World): void {
  systemTemplates(world)
  solo(world, { has_recorded_visit: false, last_visit_duration: null })
}
