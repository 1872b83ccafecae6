import type { StoredUser } from '../core/people/people.ts'
import type { World } from '../core/world/world.ts'
import { newPatient } from '../domains/patient/stored.ts'
import { newVisit } from '../domains/visit/stored.ts'
import { generatedPatients } from './demo/generated-patients.ts'
import { systemTemplates } from './demo/note-templates.ts'
import { longHistory } from './long-history.ts'
import { solo } from './solo.ts'

const PATIENTS = 5_000
const VISITS = 20_000
const TEMPLATES = 400
const HOUR_MS = 3_600_000

/** One clinician with far more than anybody has: what is quick here is quick for all. */
export function many(world: World): void {
  const owner = solo(world)
  systemTemplates(world)
  patients(world, owner)
  visits(world, owner)
  templates(world, owner)
}

/** The first of them has a long history. */
function patients(world: World, owner: StoredUser): void {
  const { id: user_id, team_id, created_at } = owner
  const stored = world.collection('patients')
  for (const [index, person] of generatedPatients(PATIENTS).entries())
    stored.put({
      id: index + 1,
      ...newPatient({ ...person, team_id, created_at, created_by_id: user_id, care_team_ids: [user_id] }),
      ...(index === 0 && longHistory(world, owner)),
    })
}

/** Four an hour, back from now, each with a patient. */
function visits(world: World, { id: user_id, team_id }: StoredUser): void {
  const stored = world.collection('visits')
  for (let index = 0; index < VISITS; index += 1) {
    const start_date = world.clock.time((-index / 4) * HOUR_MS - HOUR_MS)
    const end_date = world.clock.time((-index / 4) * HOUR_MS - HOUR_MS / 2)
    stored.put({
      id: VISITS - index,
      ...newVisit({ user_id, team_id, start_date, created_at: start_date }),
      name: `Visit ${VISITS - index}`,
      patient_id: 1 + ((index * 7) % PATIENTS),
      visit_type: 'in_person',
      status: 'completed',
      end_date,
      completed_at: end_date,
      duration: 1_800,
      transcription_pipeline: 'realtime',
    })
  }
}

function templates(world: World, { id: user_id, team_id, created_at }: StoredUser): void {
  const stored = world.collection('note_templates')
  for (let id = 101; id <= 100 + TEMPLATES; id += 1)
    stored.put({
      id,
      name: `Template ${id - 100}`,
      description: null,
      scope: 'personal',
      user_id,
      team_id,
      sections: ['Subjective', 'Objective', 'Assessment', 'Plan'].map((name, index) => ({
        id: id * 10 + index,
        name,
        instructions: null,
        sort_order: index + 1,
      })),
      created_at,
      updated_at: created_at,
    })
}
