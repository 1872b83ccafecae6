/*
 * Fills the practice with patients: first a handful written out by hand, each standing for a
 * special case, then a generated crowd to make the list long. A clinic also gets three patients of
 * another team. `add` supplies defaults that the fields of a person override. The seeded numbers
 * are how the visits find their patients, so they must stay as they are.
 */
import { newPatient, type StoredPatient } from '../../domains/patient/stored.ts'
import type { Practice, PracticePart } from '../practice.ts'
import { generatedPatients } from './generated-patients.ts'
import { historyOfHelen } from './history-of-helen.ts'

const DANIEL_ID = 4
const FORMER_COLLEAGUE_ID = 13
const LENA_ID = 14

/**
 * The name is required; whatever else is left out comes from `add` or `newPatient`.
 */
type Person = Partial<StoredPatient> & Pick<StoredPatient, 'first_name' | 'last_name'>

export const patients: PracticePart = (practice) => {
  const { world, owner, isClinic } = practice
  // Care teams hold user ids. In the clinic users 1, 3 and 4 look after Helen and user 4 alone
  // after Aisha; elsewhere the owner is the only one there is.
  const team = isClinic
    ? { helen: [1, 3, DANIEL_ID], daniel: [DANIEL_ID] }
    : { helen: [owner.id], daniel: [owner.id] }
  // Noah is born on the first of January of the current year, so he is younger than one whenever
  // the demo is seeded.
  const thisYear = world.clock.today().slice(0, 4)

  add(practice, 1, {
    first_name: 'Helen',
    last_name: 'Marsh',
    date_of_birth: '1957-03-14',
    memory:
      'Prefers appointments in the morning. Lives alone, second floor without a lift. Daughter Kate helps on Sundays.',
    care_team_ids: team.helen,
    script: 'follow-up',
    ...historyOfHelen(practice),
  })
  const rosa = { date_of_birth: '1963-08-02', script: 'spanish', memory: 'Prefiere hablar en español.' }
  add(practice, 2, { first_name: 'Rosa', last_name: 'Delgado', ...rosa })
  add(practice, 3, { first_name: 'Bao', last_name: 'Tran', date_of_birth: '1949-11-21', script: 'mixed' })
  const aisha = { date_of_birth: '1988-05-30', script: 'therapy', care_team_ids: team.daniel }
  add(practice, 4, { first_name: 'Aisha', last_name: 'Rahman', ...aisha })
  add(practice, 5, { first_name: 'Noah', last_name: 'Fischer', date_of_birth: `${thisYear}-01-01` })
  add(practice, 6, { first_name: 'Peter', last_name: 'Novak' })
  // The empty list replaces the default of `add`, which would put the owner on the care team.
  add(practice, 7, {
    first_name: 'Ingrid',
    last_name: 'Solberg',
    date_of_birth: '1972-02-09',
    care_team_ids: [],
  })
  // Just the creator differs here; the care team is still the owner by default.
  const omar = { date_of_birth: '1980-09-17', created_by_id: FORMER_COLLEAGUE_ID }
  add(practice, 8, { first_name: 'Omar', last_name: 'Haddad', ...omar })
  add(practice, 9, longName())
  // 10, George Ellery, was deleted.
  add(practice, 11, {
    first_name: 'Yuki',
    last_name: 'Tanaka',
    date_of_birth: '1995-06-25',
    is_enabled: false,
  })
  add(practice, 12, {
    first_name: 'Frank',
    last_name: 'Osei',
    date_of_birth: '1969-12-03',
    script: 'dictation',
  })
  // The default of 34 people takes up the numbers 13 to 46. `ordinary-visits.ts` counts on this
  // very range, so both have to change together.
  for (const [index, person] of generatedPatients().entries()) add(practice, 13 + index, person)
  if (isClinic) patientsOfLena(practice)
}

function add({ world, owner, id }: Practice, seeded: number, person: Person): void {
  // Higher numbers are newer: patient 1 was created 199 days ago and patient 46 154 days ago. From
  // 200 on, the time would no longer lie in the past.
  const created_at = world.clock.time(-(200 - seeded) * 86_400_000)
  // `person` is spread last, so that its own creator or care team wins over the owner's.
  const patient = newPatient({
    team_id: owner.team_id,
    created_by_id: owner.id,
    created_at,
    care_team_ids: [owner.id],
    edited_at: created_at,
    edited_by: { id: owner.id, name: owner.name },
    ...person,
  })
  world.collection('patients').put({ id: id(seeded), ...patient })
}

/** As long as real names get, with texts to match. */
function longName(): Person {
  return {
    first_name: 'Alexandrina',
    last_name: 'Montgomery-Featherstone de la Villanueva',
    date_of_birth: '1935-10-28',
    memory: Array.from(
      { length: 24 },
      (_, index) =>
        `${index + 1}. Would rather be asked twice than hurried, and tells the whole story in her own order.`,
    ).join('\n'),
  }
}

/** Somebody invited to the clinic would bring these along. */
function patientsOfLena({ world }: Practice): void {
  const names = [
    ['Clara', 'Nilsen'],
    ['Mateo', 'Ruiz'],
    ['Ida', 'Holm'],
  ]
  for (const [index, [first_name = '', last_name = '']] of names.entries()) {
    // Everything here points to user and team 14, which share their number because `worksAlone` in
    // `people.ts` uses one id for both.
    const made = {
      team_id: LENA_ID,
      created_by_id: LENA_ID,
      created_at: world.clock.time(),
      care_team_ids: [LENA_ID],
    }
    // Fixed ids from 1401 to 1403, not passed through `id()`, since these patients don't belong to
    // the practice being seeded.
    world.collection('patients').put({ id: 1401 + index, ...newPatient({ first_name, last_name, ...made }) })
  }
}
