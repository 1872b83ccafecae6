import type { World } from '../core/world/world.ts'
import { newPatient } from '../domains/patient/stored.ts'
import { newVisit } from '../domains/visit/stored.ts'
import { settledUser } from './new-user.ts'

/**
 * Lets `set` make whole records out of the few fields that matter to a test. They belong to the first user of the
 * seed; for someone else give `user_id` and `team_id`.
 */
export function prepareBlankRecords(world: World): void {
  const owned = () => {
    const [user] = world.collection('users').all()
    if (!user) throw new Error('There is nobody to own the record.')
    return { user_id: user.id, team_id: user.team_id, created_at: world.clock.time() }
  }

  world.collection('users').blank = (id) =>
    settledUser(world, { id: Number(id), name: 'New Person', email_address: `person-${id}@demo.example` })

  world.collection('patients').blank = (id) => {
    const { user_id, ...workspace } = owned()
    const name = { first_name: 'New', last_name: 'Patient' }
    return { id, ...newPatient({ ...workspace, ...name, care_team_ids: [user_id] }) }
  }

  world.collection('visits').blank = (id) => {
    const { created_at, ...owner } = owned()
    return { id, ...newVisit({ ...owner, created_at, start_date: created_at }) }
  }

  world.collection('calendar_events').blank = (id) => ({
    id,
    user_id: owned().user_id,
    series_id: null,
    calendar_id: world.collection('users').all()[0]?.email_address,
    title: 'New event',
    start_at: world.clock.time(3_600_000),
    end_at: world.clock.time(7_200_000),
    is_all_day: false,
    meet_url: null,
    attendees: [],
  })
}
