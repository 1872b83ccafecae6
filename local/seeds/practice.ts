import type { StoredUser } from '../core/people/people.ts'
import type { World } from '../core/world/world.ts'

/** The demo practice is built twice: for Riverside Clinic and, with ids + 1000, for someone who works alone. */
export type Practice = {
  world: World
  owner: StoredUser
  isClinic: boolean
  /** The id of a seeded record in this practice: `id(101)` is 101 or 1101. */
  id: (seeded: number) => number
}

export type PracticePart = (practice: Practice) => void
