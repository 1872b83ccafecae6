/*
 * Answers from the notes of a patient's sessions: what the last one said, what changed since those
 * before it, and what is still to be done. The replies list the sessions as a step, take those
 * with a note from written, report each note they read, and cite the statements they pick by
 * heading. They rely on the sessions coming latest first, since the first written one is taken as
 * the latest.
 */
import { plainWords } from '../../../../scripts/plain-words.ts'
import type { StoredVisit } from '../../../visit/stored.ts'
import type { Fact } from '../../facts/fact.ts'
import { historyFacts } from '../../facts/history.ts'
import { noteOf, sessionFacts, sessionName, sessionSource } from '../../facts/sessions.ts'
import { listed, type Answer } from '../answer.ts'
import { dayText, type PatientQuestion, type Reply } from '../question.ts'

/**
 * These are tested against the headings of facts, not their text, and take Spanish headings as
 * well as English ones.
 */
const FINDINGS = /assess|impression|valoraci|evaluaci/i
const PLAN = /plan|next|follow|treatment|recommend|seguimiento|tratamiento/i
const MOST_STATEMENTS = 5
const MOST_COMPARED = 4

/**
 * Keeps the order of the note and stops at five statements, so the later ones under a long heading
 * are left out.
 */
const about = (facts: Fact[], heading: RegExp) =>
  facts.filter((fact) => heading.test(fact.heading)).slice(0, MOST_STATEMENTS)

/** The sessions whose note can be read, the latest first. */
function written({ world, sessions }: PatientQuestion): StoredVisit[] {
  // filter keeps the order and the very same visit objects; lastSession needs both.
  return sessions.filter((visit) => noteOf(world, visit))
}

/**
 * Names up to four sessions, with or without a note, while the summary counts them all.
 */
function lookUp({ sessions, timezone, patient }: PatientQuestion, answer: Answer): void {
  const shown = sessions.slice(0, MOST_COMPARED)
  answer.step({
    name: 'sessions',
    doing: `Looking through ${patient.first_name}'s sessions`,
    done: 'Looked through the sessions',
    purpose: 'To start from the latest one',
    input: { type: 'fields', items: [{ label: 'Patient', value: patient.first_name }] },
    result: {
      type: 'items',
      items: shown.map((visit) => ({
        label: sessionName(visit),
        detail: dayText(visit.start_date, timezone),
      })),
    },
    summary: `${sessions.length} finished sessions`,
  })
}

/**
 * Takes the facts from the caller, so that the step shows the same statements the reply goes on to
 * use.
 */
function read(visit: StoredVisit, answer: Answer, facts: Fact[], timezone: string): void {
  const name = `${sessionName(visit)}, ${dayText(visit.start_date, timezone)}`
  answer.step({
    name: 'read_record',
    doing: `Reading the note: ${name}`,
    done: `Read the note: ${name}`,
    result: { type: 'text', text: facts.map(({ text }) => text).join('\n') },
  })
}

/**
 * Tells sessions without a note from no sessions at all, as both leave written empty.
 */
const nothingWritten = ({ patient, sessions }: PatientQuestion) =>
  sessions.length > 0
    ? `${patient.first_name}'s sessions have no note yet, so I can't sum them up.`
    : `There is no finished session with ${patient.first_name} yet.`

export const lastSession: Reply<PatientQuestion> = (asked, answer) => {
  const { world, patient, timezone } = asked
  answer.narrate(`I'll start with ${patient.first_name}'s latest session.`)
  lookUp(asked, answer)
  const [visit] = written(asked)
  if (!visit) return nothingWritten(asked)
  const facts = sessionFacts(world, visit)
  read(visit, answer, facts, timezone)
  // The first fact of the note is taken as the reason for the visit, whatever its heading. It is
  // undefined when the note yields no facts, and the sentence then ends with the date.
  const [reason] = facts
  const found = about(facts, FINDINGS)
  const planned = about(facts, PLAN)
  // Compares the objects themselves. If a later session has no note yet, the wording says that
  // this is the last one with a note.
  const which = visit === asked.sessions[0] ? 'last session' : 'last session with a note'
  const when = answer.cite({
    text: `${patient.first_name}'s ${which} was on ${dayText(visit.start_date, timezone)}.`,
    source: sessionSource(visit),
  })
  return [
    when + (reason ? ` ${answer.cite(reason)}` : ''),
    found.length > 0 && `**Assessment**\n\n${listed(found.map((fact) => answer.cite(fact)))}`,
    planned.length > 0 && `**Plan**\n\n${listed(planned.map((fact) => answer.cite(fact)))}`,
  ]
    .filter(Boolean)
    .join('\n\n')
}

export const changes: Reply<PatientQuestion> = (asked, answer) => {
  const { world, patient, timezone } = asked
  // The limit is applied after the filter, so sessions without a note don't use up the four
  // places.
  const compared = written(asked).slice(0, MOST_COMPARED)
  const [latest, ...earlier] = compared
  lookUp(asked, answer)
  if (!latest) return nothingWritten(asked)
  // With a single note there is nothing to compare, so the reply for the last session takes over.
  if (earlier.length === 0)
    return `There is only one written session so far.\n\n${lastSession(asked, answer)}`
  answer.narrate(`I'll compare the notes of the last ${compared.length} sessions.`)
  const facts = compared.map((visit) => sessionFacts(world, visit))
  // facts runs parallel to compared: the same index means the same session. timelineOf relies on
  // this too.
  for (const [index, visit] of compared.entries()) read(visit, answer, facts[index] ?? [], timezone)
  answer.show(timelineOf(compared, facts, answer), 'Putting the sessions in order')

  const [now = [], ...before] = facts
  // A statement counts as known if an earlier compared note has the same text after plainWords.
  // One that was merely reworded is therefore new, and so is one that last stood in a note older
  // than the four compared.
  const known = new Set(before.flat().map(({ text }) => plainWords(text)))
  const isNew = ({ text }: Fact) => !known.has(plainWords(text))
  const added = now.filter(isNew).slice(0, MOST_STATEMENTS)
  const day = dayText(latest.start_date, timezone)
  // With nothing new, up to two findings of the latest note are repeated, so that the answer still
  // shows where things stand.
  if (added.length === 0) {
    const same = about(now, FINDINGS).slice(0, 2)
    return [
      `Nothing in the note of ${day} is new: all it says stands in the notes of the sessions before it, too.`,
      listed(same.map((fact) => answer.cite(fact))),
    ].join('\n\n')
  }
  return [
    `These statements are new in ${patient.first_name}'s note of ${day}; the ${earlier.length} notes before it don't have them:`,
    listed(added.map((fact) => answer.cite(fact))),
  ].join('\n\n')
}

export function timelineOf(visits: StoredVisit[], facts: Fact[][], answer: Answer) {
  // The detail is the first finding, or else the first fact of any heading, or else the text for a
  // missing note. The id comes from answer.refTo, which ties the item to its session's source.
  const items = visits.map((visit, index) => ({
    date: visit.start_date.slice(0, 10),
    title: sessionName(visit),
    detail: (about(facts[index] ?? [], FINDINGS)[0] ?? facts[index]?.[0])?.text ?? 'No note yet',
    source_id: answer.refTo(sessionSource(visit)),
  }))
  return { type: 'Timeline', props: { items } } as const
}

export const followUp: Reply<PatientQuestion> = (asked, answer) => {
  const { world, patient, timezone } = asked
  answer.narrate("I'll look at what was agreed last time, and at what is still open.")
  lookUp(asked, answer)
  const [visit] = written(asked)
  // A missing note doesn't end this reply, because the referrals come from the patient's record
  // and can be open without one.
  const facts = visit ? sessionFacts(world, visit) : []
  if (visit) read(visit, answer, facts, timezone)
  const planned = about(facts, PLAN)
  const open = historyFacts(patient, 'referrals').filter(({ text }) => text.includes('pending'))
  // Either list is enough for an answer. With no planned statement and one pending referral the
  // sum is 1, and only the part about referrals is written.
  if (planned.length + open.length === 0) {
    return `I found nothing open for ${patient.first_name}: no plan in a note, and no pending referral.`
  }
  return [
    visit && planned.length > 0 && `Agreed on ${dayText(visit.start_date, timezone)}:`,
    planned.length > 0 && listed(planned.map((fact) => answer.cite(fact))),
    open.length > 0 && `Referrals that are still pending:`,
    open.length > 0 && listed(open.map((fact) => answer.cite(fact))),
  ]
    .filter(Boolean)
    .join('\n\n')
}
