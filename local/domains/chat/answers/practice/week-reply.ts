/*
 * Sums up the sessions of this week or of yesterday. sessionsOf picks them by calendar day in the
 * user's time zone; week reports the step, shows the totals and cites one line for each of the
 * first eight sessions. If the period is empty, the latest session is named instead.
 */
import type { StoredVisit } from '../../../visit/stored.ts'
import { heldSessions, noteOf, sessionFacts, sessionName, sessionSource } from '../../facts/sessions.ts'
import { listed } from '../answer.ts'
import { dayText, type Question, type Reply } from '../question.ts'

const DAY_MS = 86_400_000
const MOST_LISTED = 8

/** The sessions since the first day of the user's week, or those of yesterday. */
function sessionsOf({ world, user, timezone }: Question, isYesterday: boolean): StoredVisit[] {
  // This locale writes a day as 2024-03-09, so days compared as text come in the order of time.
  const day = new Intl.DateTimeFormat('en-CA', { timeZone: timezone })
  const held = heldSessions(world, user)
  const heldOn = ({ start_date }: StoredVisit) => day.format(new Date(start_date))
  const yesterday = day.format(world.clock.now() - DAY_MS)
  if (isYesterday) return held.filter((visit) => heldOn(visit) === yesterday)

  const weekday = new Intl.DateTimeFormat('en', { weekday: 'short', timeZone: timezone })
  const firstDay = user.week_starts_on === 'monday' ? 'Mon' : 'Sun'
  let start = world.clock.now()
  // Goes back a day at a time until the weekday fits. With a week that starts on Monday, a
  // Wednesday takes two steps, and a Monday takes none.
  while (weekday.format(start) !== firstDay) start -= DAY_MS
  // start still has the present time of day, so days are compared and not moments. A session on
  // the morning of the first day counts even if it is now afternoon.
  return held.filter((visit) => heldOn(visit) >= day.format(start))
}

export const week: Reply<Question> = (asked, answer) => {
  const { world, user, timezone } = asked
  const isYesterday = /yesterday/i.test(asked.text)
  const period = isYesterday ? 'yesterday' : 'this week'
  answer.narrate(`I'll go through your sessions of ${period}.`)
  const sessions = sessionsOf(asked, isYesterday)
  answer.step({
    name: 'sessions',
    doing: `Looking at the sessions of ${period}`,
    done: `Looked at the sessions of ${period}`,
    summary: `${sessions.length} sessions`,
    result: { type: 'items', items: sessions.map((visit) => ({ label: sessionName(visit) })) },
  })
  if (sessions.length === 0) {
    // Looks beyond the period, to tell a quiet week from having held no sessions at all.
    const [latest] = heldSessions(world, user)
    return latest
      ? `I found no sessions ${period}. ${answer.cite({ text: `The latest was on ${dayText(latest.start_date, timezone)}: ${sessionName(latest)}.`, source: sessionSource(latest) })}`
      : 'You have held no sessions yet.'
  }
  // The seconds are added before rounding: two sessions of 90 seconds make 3 minutes, where
  // rounding each one first would make 4.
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
  // Only the lines are limited to eight; the totals above cover the whole period.
  const lines = sessions.slice(0, MOST_LISTED).map((visit) => {
    const patient = world.collection('patients').get(visit.patient_id)
    const who = patient ? `${patient.first_name} ${patient.last_name}` : 'Session without a patient'
    const [reason] = sessionFacts(world, visit)
    const said = reason?.text ?? 'there is no note yet.'
    // Without a fact to cite, the line refers to the session itself, so it still has a source.
    return answer.cite({ text: `**${who}**: ${said}`, source: reason?.source ?? sessionSource(visit) })
  })
  const more = sessions.length - lines.length
  return [
    `You held ${sessions.length} sessions ${period}, ${minutes} minutes in all.`,
    listed(lines),
    more > 0 && `And ${more} more.`,
  ]
    .filter(Boolean)
    .join('\n\n')
}
