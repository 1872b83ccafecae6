/*
 * Builds one very long answer from the sessions' notes: a chapter for each session, the whole
 * repeated and then cut to length.
 */
import type { StoredVisit } from '../../visit/stored.ts'
import { sessionFacts, sessionName } from '../facts/sessions.ts'
import { listed, type Answer } from './answer.ts'
import { dayText, type Question } from './question.ts'

const LENGTH = 60_000
const MOST_SESSIONS = 100

/** As long as answers get: the notes of all sessions, from the start again until it is full. */
export function longReply(
  { world, timezone, sessions }: Question & { sessions: StoredVisit[] },
  answer: Answer,
): string {
  const chapters = sessions.slice(0, MOST_SESSIONS).map((visit) => {
    const facts = sessionFacts(world, visit)
    // Only the first fact of a session is cited, the others go in as bare text.
    const lines = facts.map((fact, index) => (index === 0 ? answer.cite(fact) : fact.text))
    if (lines.length === 0) lines.push(`${Math.round(visit.duration / 60)} minutes recorded, no note yet`)
    return `## ${sessionName(visit)}, ${dayText(visit.start_date, timezone)}\n\n${listed(lines)}`
  })
  const all = chapters.join('\n\n') || 'There are no sessions yet.'
  // With 25,000 characters in all, 3 copies are made and cut to 60,000. The sentence for no
  // sessions keeps all.length above zero for the division.
  return Array.from({ length: Math.ceil(LENGTH / all.length) }, () => all)
    .join('\n\n')
    .slice(0, LENGTH)
}
