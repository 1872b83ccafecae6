/*
 * Looks for a question's words in all that is known about a patient: history, memory, the notes of
 * the latest sessions and the documents that came with the question. The best facts are cited, and
 * the text around them depends on whether one of them covers the whole question.
 */
import { plainWords } from '../../../../scripts/plain-words.ts'
import { memoryFacts, wholeHistory } from '../../facts/history.ts'
import { sessionFacts, sessionSource } from '../../facts/sessions.ts'
import { listed } from '../answer.ts'
import type { PatientQuestion, Reply } from '../question.ts'
import { findFacts, hitsOf, stemsOf } from '../search.ts'

const MOST_FOUND = 4
const MOST_SESSIONS = 12

/** For everything that has no reply of its own: whatever the record says about it. */
export const search: Reply<PatientQuestion> = (asked, answer) => {
  const { world, patient, text, documents } = asked
  const sessions = asked.sessions.slice(0, MOST_SESSIONS)
  const known = [
    ...wholeHistory(patient),
    ...memoryFacts(patient),
    ...sessions.flatMap((visit) => sessionFacts(world, visit)),
    ...documents,
  ]
  const name = patient.first_name
  // The patient's name is taken out of the query, with any ending it has, so that a fact doesn't
  // count as found merely for naming the patient.
  const isName = (word: string) => plainWords(word).startsWith(plainWords(name))
  const asksFor = text.split(/\s+/).filter((word) => !isName(word))
  const found = findFacts(asksFor.join(' '), known, MOST_FOUND)
  answer.step({
    name: 'search_record',
    doing: `Searching ${name}'s record`,
    done: `Searched ${name}'s record`,
    input: { type: 'query', text },
    result: { type: 'items', items: found.map(({ text: label, heading: detail }) => ({ label, detail })) },
    summary: `${known.length} statements looked at`,
  })
  // The three latest sessions are noted as consulted even when nothing is found in them.
  for (const visit of sessions.slice(0, 3)) answer.consult(sessionSource(visit))
  if (found.length === 0) {
    return `I found nothing about that in ${name}'s record. I looked at the medical history, the notes of ${sessions.length} sessions and the files that can be read.`
  }
  const stems = stemsOf(asksFor.join(' '))
  // With three stems, a fact that has all three makes the answer exact; if the best has two, the
  // facts are introduced as the closest. A single exact fact is given without an introduction.
  const isExact = found.some((fact) => hitsOf(stems, fact) === stems.length)
  return isExact && found.length === 1 && found[0]
    ? answer.cite(found[0])
    : `${isExact ? `This is what ${name}'s record says` : `Nothing in ${name}'s record says exactly that. The closest`}:\n\n${listed(found.map((fact) => answer.cite(fact)))}`
}
