/*
 * Builds the medical history of one patient as a record with a list for each kind of entry. A
 * local function makes the entries and shares one counter across all lists, so id, editor and time
 * of the last edit follow from an entry's place in the literal. Inserting or moving an entry
 * therefore shifts these values for the ones after it.
 */
import type { HistoryEntry, HistoryKind } from '../../domains/patient/stored.ts'
import type { Practice } from '../practice.ts'
import { dayOf } from '../times.ts'

/** Something in each of the six lists, last changed by different people. */
export function historyOfHelen({
  world,
  owner,
  isClinic,
  id,
}: Practice): Record<HistoryKind, HistoryEntry[]> {
  // User 3 has to be stored before this runs, or the owner stands in as the second editor as well.
  const editors = isClinic ? [owner, world.collection('users').get(3) ?? owner] : [owner]
  let last = 0
  const entry = (fields: Record<string, unknown>): HistoryEntry => {
    last += 1
    // The counter is raised first, so with two editors entry 1 goes to the second of them (1 % 2)
    // and entry 2 to the owner (2 % 2).
    const editor = editors[last % editors.length] ?? owner
    // Nine days further back with each entry: the first was edited 9 days ago, the twelfth 108
    // days ago.
    const edited_at = world.clock.time(-last * 9 * 86_400_000)
    return { id: id(100 + last), ...fields, edited_at, edited_by: { id: editor.id, name: editor.name } }
  }
  return {
    allergies: [
      entry({ substance: 'Penicillin', reaction: 'Rash' }),
      entry({ substance: 'Latex', reaction: 'Itching' }),
    ],
    chronic_conditions: [
      entry({ name: 'Hypertension' }),
      entry({ name: 'Osteoarthritis of the right knee' }),
      entry({ name: 'Raised cholesterol' }),
    ],
    hospitalizations: [
      entry({
        date: '2019-02-11',
        facility: 'St. Brendan Hospital',
        reason: 'Pneumonia',
        outcome: 'Recovered',
      }),
    ],
    medications: [
      entry({ name: 'Lisinopril', dosage: '20 mg', frequency: 'Once a day, in the morning' }),
      entry({ name: 'Atorvastatin', dosage: '20 mg', frequency: 'Once a day' }),
      entry({ name: 'Acetaminophen', dosage: '500 mg', frequency: 'As needed, up to six a day' }),
    ],
    referrals: [
      entry({
        specialty: 'Orthopedics',
        doctor: 'Dr. Marian Cole',
        date: dayOf(world, 21),
        status: 'pending',
        notes: 'Right knee: is an injection worth trying before the summer?',
      }),
      entry({
        specialty: 'Ophthalmology',
        doctor: 'Dr. Ivo Stern',
        date: '2024-10-03',
        status: 'completed',
        notes: null,
      }),
    ],
    surgeries: [
      entry({
        procedure: 'Gallbladder removal',
        date: '2008-06-19',
        facility: 'St. Brendan Hospital',
        outcome: 'No complications',
      }),
    ],
  }
}
