import type { StoredVisit } from '../../../visit/stored.ts'
import { heldSessions, noteOf, sessionFacts, sessionName, sessionSource } from '../../facts/sessions.ts'
import { listed } from '../answer.ts'
import { dayText, type Question, type Reply } from '../question.ts'

const DAY_MS = 86_400_000
const MOST_LISTED = 8

/** The sessions since the first day of the user's week. */
export function sessionsOfWeek({ world, user, timezone }: Question): StoredVisit[] {
  const weekday = new Intl.DateTimeFormat('en', { weekday: 'short', timeZone: timezone })
  const firstDay = user.week_starts_on === 'monday' ? 'Mon' : 'Sun'
  let start = world.clock.now()
  while (weekday.format(start) !== firstDay) start -= DAY_MS
  const day = new Intl.DateTimeFormat('en-CA', { timeZone: timezone })
  return heldSessions(world, user).filter(
    ({ start_date }) => day.format(new Date(start_date)) >= day.format(start),
  )
}

export const week: Reply<Question> = (asked, answer) => {
  const { world, user, timezone } = asked
  answer.narrate("I'll go through your sessions since the week began.")
  const sessions = sessionsOfWeek(asked)
  answer.step({
    name: 'sessions',
    doing: "Looking at this week's sessions",
    done: "Looked at this week's sessions",
    summary: `${sessions.length} sessions`,
    result: { type: 'items', items: sessions.map((visit) => ({ label: sessionName(visit) })) },
  })
  if (sessions.length === 0) {
    const [latest] = heldSessions(world, user)
    return latest
      ? `You have held no sessions this week yet. ${answer.cite({ text: `The latest was on ${dayText(latest.start_date, timezone)}: ${sessionName(latest)}.`, source: sessionSource(latest) })}`
      : 'You have held no sessions yet.'
  }
  const minutes = Math.round(sessions.reduce((sum, { duration }) => sum + duration, 0) / 60)
  const unwritten = sessions.filter((visit) => !noteOf(world, visit))
  answer.show(
    {
      type: 'StatGroup',
      props: {
        stats: [
          { label: 'Sessions', value: sessions.length },
          { label: 'Recorded minutes', value: minutes },
          { label: 'Without a note', value: unwritten.length },
        ],
      },
    },
    'Adding it up',
  )
  const lines = sessions.slice(0, MOST_LISTED).map((visit) => {
    const patient = world.collection('patients').get(visit.patient_id)
    const who = patient ? `${patient.first_name} ${patient.last_name}` : 'Session without a patient'
    const [reason] = sessionFacts(world, visit)
    const said = reason?.text ?? 'there is no note yet.'
    return answer.cite({ text: `**${who}**: ${said}`, source: reason?.source ?? sessionSource(visit) })
  })
  const more = sessions.length - lines.length
  return [
    `You have held ${sessions.length} sessions this week, ${minutes} minutes in all.`,
    listed(lines),
    more > 0 && `And ${more} more.`,
  ]
    .filter(Boolean)
    .join('\n\n')
}
