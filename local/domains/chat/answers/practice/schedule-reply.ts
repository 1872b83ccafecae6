/*
 * Lists the user's own pending visits that are still ahead, the soonest first. It filters the
 * visits, reports their number as a step, and cites each listed one with its session as the
 * source.
 */
import { isVisible } from '../../../visit/access.ts'
import { sessionSource } from '../../facts/sessions.ts'
import { listed } from '../answer.ts'
import type { Question, Reply } from '../question.ts'

const MOST_LISTED = 6

/** What is planned and has not begun. */
export const schedule: Reply<Question> = ({ world, user, timezone }, answer) => {
  // A visit whose start has passed is left out even if it is still pending. Trashed visits, those
  // of other users and those the user may not see are left out as well.
  const planned = world
    .collection('visits')
    .filter(
      (visit) =>
        visit.status === 'pending' &&
        !visit.trashed_at &&
        visit.user_id === user.id &&
        visit.start_date > world.clock.time() &&
        isVisible(world, user, visit),
    )
    .toSorted((a, b) => Date.parse(a.start_date) - Date.parse(b.start_date))
  answer.step({
    name: 'sessions',
    doing: 'Looking at what is planned',
    done: 'Looked at what is planned',
    summary: `${planned.length} planned sessions`,
  })
  if (planned.length === 0) return 'Nothing is planned.'
  const when = new Intl.DateTimeFormat('en', { dateStyle: 'medium', timeStyle: 'short', timeZone: timezone })
  // Only the first six are written out, while the step has counted all. A visit without a known
  // patient stays in the list.
  const lines = planned.slice(0, MOST_LISTED).map((visit) => {
    const patient = world.collection('patients').get(visit.patient_id)
    const who = patient ? `${patient.first_name} ${patient.last_name}` : 'no patient yet'
    const text = `${when.format(new Date(visit.start_date))}: ${visit.name ?? 'Session'}, ${who}`
    return answer.cite({ text, source: sessionSource(visit) })
  })
  return `This is planned next:\n\n${listed(lines)}`
}
