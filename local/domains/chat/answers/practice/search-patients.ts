/*
 * Finds the patients whose latest session speaks of the question's words. It keeps one session for
 * each patient, takes the best fact from each, and cites those that hit the most words. A patient
 * whose latest session has no facts is counted as searched but can't be found, as older notes are
 * not tried.
 */
import { heldSessions, sessionFacts } from '../../facts/sessions.ts'
import { listed } from '../answer.ts'
import type { Question, Reply } from '../question.ts'
import { findFacts, hitsOf, stemsOf } from '../search.ts'

const MOST_PATIENTS = 6

/** For everything that has no reply of its own: whose latest note speaks of it. */
export const searchPatients: Reply<Question> = ({ world, user, text }, answer) => {
  // A later entry replaces an earlier one with the same key, so the list is reversed to set the
  // latest session last. Of sessions 3, 2, 1 of one patient, they are set as 1, 2, 3 and the facts
  // of 3 remain.
  const latest = new Map(
    heldSessions(world, user)
      .filter((visit) => visit.patient_id !== null)
      .toReversed()
      .map((visit) => [visit.patient_id, sessionFacts(world, visit)]),
  )
  const stems = stemsOf(text)
  const found = [...latest]
    .flatMap(([id, facts]) => {
      const patient = world.collection('patients').get(id)
      const [fact] = findFacts(text, facts, 1)
      // flatMap drops the empty array, and with it a patient who is gone or has no fitting fact.
      return patient && fact ? { patient, fact, hits: hitsOf(stems, fact) } : []
    })
    .toSorted((a, b) => b.hits - a.hits)
  // Only the top score is kept: with hits of 3, 3 and 1, two patients remain.
  const best = found.filter(({ hits }) => hits === found[0]?.hits)
  answer.step({
    name: 'search_record',
    doing: "Searching your patients' latest notes",
    done: "Searched your patients' latest notes",
    input: { type: 'query', text },
    summary: `${latest.size} patients`,
  })
  if (best.length === 0) {
    return `I found nothing about that in the latest notes of your ${latest.size} patients. Ask about one of them by name, or type @ to bring somebody in.`
  }
  const lines = best.slice(0, MOST_PATIENTS).map(({ patient, fact }) => {
    const name = `${patient.first_name} ${patient.last_name}`
    return answer.cite({ text: `**${name}**: ${fact.text}`, source: fact.source })
  })
  const more = best.length - lines.length
  return [
    `The latest notes of ${best.length} patients speak of it:`,
    listed(lines),
    more > 0 && `And ${more} more.`,
  ]
    .filter(Boolean)
    .join('\n\n')
}
