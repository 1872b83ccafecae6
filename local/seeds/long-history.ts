/*
 * Generates a long medical history with numbered, predictable entries. `COUNTS` says how many
 * entries a kind gets and `FIELDS` how entry number n looks; `longHistory` joins the two and adds
 * an id and an edit stamp to each.
 */
import type { StoredUser } from '../core/people/people.ts'
import type { World } from '../core/world/world.ts'
import type { HistoryEntry, HistoryKind } from '../domains/patient/stored.ts'

/**
 * The counts add up to the 200 that `longHistory` promises.
 */
const COUNTS: Record<HistoryKind, number> = {
  allergies: 20,
  chronic_conditions: 20,
  hospitalizations: 30,
  medications: 60,
  referrals: 40,
  surgeries: 30,
}

const FIELDS: Record<HistoryKind, (number: number) => Record<string, unknown>> = {
  allergies: (number) => ({ substance: `Substance ${number}`, reaction: 'Rash' }),
  chronic_conditions: (number) => ({ name: `Condition ${number}` }),
  hospitalizations: (number) => ({
    date: dayIn(number),
    facility: 'St. Brendan Hospital',
    reason: `Reason ${number}`,
    outcome: 'Recovered',
  }),
  medications: (number) => ({ name: `Medication ${number}`, dosage: '10 mg', frequency: 'Once a day' }),
  // Every third referral is pending: numbers 3, 6 and so on to 39, which makes 13 of 40.
  referrals: (number) => ({
    specialty: `Specialty ${number}`,
    doctor: 'Dr. Marian Cole',
    date: dayIn(number),
    status: number % 3 === 0 ? 'pending' : 'completed',
    notes: null,
  }),
  surgeries: (number) => ({
    procedure: `Procedure ${number}`,
    date: dayIn(number),
    facility: 'St. Brendan Hospital',
    outcome: 'Healed',
  }),
}

/**
 * Spreads the dates over the years 1985 to 2024: number 1 gives 2023, 39 gives 1985 and 40 is back
 * at 2024.
 */
const dayIn = (number: number) => `${2024 - (number % 40)}-03-12`

/** The 200 entries of somebody who has been ill for most of a life. */
export function longHistory(world: World, { id, name }: StoredUser): Record<HistoryKind, HistoryEntry[]> {
  // Made once, so all entries share the same time, a day before the world's clock, and the same
  // `edited_by` object.
  const stamp = { edited_at: world.clock.time(-86_400_000), edited_by: { id, name } }
  const listOf = (kind: HistoryKind) =>
    Array.from({ length: COUNTS[kind] }, (_, index) => ({
      id: world.newId('history_entries'),
      ...FIELDS[kind](index + 1),
      ...stamp,
    }))
  return {
    allergies: listOf('allergies'),
    chronic_conditions: listOf('chronic_conditions'),
    hospitalizations: listOf('hospitalizations'),
    medications: listOf('medications'),
    referrals: listOf('referrals'),
    surgeries: listOf('surgeries'),
  }
}
