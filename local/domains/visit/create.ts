import { z } from 'zod'
import { canOpenPatient, requireAgreement, type StoredUser } from '../../core/people/people.ts'
import { isEventLinked } from '../../core/practice/calendar.ts'
import { invalid, refuse } from '../../core/server/refusal.ts'
import { id, time } from '../../core/server/values.ts'
import type { World } from '../../core/world/world.ts'
import { EVENT, eventOf } from './calendar.ts'
import { visitName, visitType } from './changes.ts'
import { checkSchedule } from './schedule.ts'
import { newVisit, type StoredVisit } from './stored.ts'

export const NEW_VISIT = EVENT.partial().extend({
  name: visitName,
  patient_id: id.nullish(),
  visit_type: visitType.optional(),
  participant_mode: z.enum(['individual', 'group']).optional(),
  start_date: time,
  end_date: time.nullish(),
  remember_duration: z.boolean().optional(),
})

export function createVisit(world: World, user: StoredUser, input: z.output<typeof NEW_VISIT>): StoredVisit {
  requireAgreement(world, user)
  const { remember_duration, patient_id = null, end_date = null, external_event_id = null, ...rest } = input
  const patient = world.collection('patients').get(patient_id)
  if (patient_id && !(patient && canOpenPatient(world, user, patient)))
    invalid({ patient_id: 'Unknown patient.' })
  if (external_event_id === null)
    checkSchedule(world, { user_id: user.id, start_date: rest.start_date, end_date })
  else if (isEventLinked(world, external_event_id)) refuse('calendar_event_already_linked')
  if (remember_duration && end_date) {
    user.last_visit_duration = Math.round((Date.parse(end_date) - Date.parse(rest.start_date)) / 60_000)
  }
  const event = external_event_id === null ? undefined : eventOf(world, user.id, external_event_id)
  return world.collection('visits').add(
    newVisit({
      ...rest,
      name: rest.name ?? (event?.title || null),
      patient_id,
      end_date,
      external_event_id,
      team_id: user.team_id,
      user_id: user.id,
      created_at: world.clock.time(),
    }),
  )
}
