/*
 * Answers from what is stored about one patient: the lists of the record, the date of birth, the
 * whole history, files with readings, and the list of files. The replies gather facts first,
 * report the work as steps on the answer where there is some to show, and then cite each fact in
 * the text they return. Parts that don't apply become false or undefined and are filtered out
 * before the rest is joined with blank lines.
 */
import type { HistoryKind } from '../../../patient/stored.ts'
import { newSource } from '../../facts/fact.ts'
import { fileSource, filesOf } from '../../facts/files.ts'
import { historyFacts, memoryFacts, wholeHistory } from '../../facts/history.ts'
import { readingsOf, spread } from '../../facts/readings.ts'
import { sessionFacts } from '../../facts/sessions.ts'
import { listed, type Answer } from '../answer.ts'
import { dayText, type PatientQuestion, type Reply } from '../question.ts'
import { tableOf } from './history-table.ts'
import { lastSession } from './session-replies.ts'

/** Answers from the lists of a patient's record, with what the latest note says about the same. */
export const fromHistory =
  (kind: HistoryKind, name: string, inNotes: RegExp): Reply<PatientQuestion> =>
  (asked, answer) => {
    // The kind, name and pattern are fixed when the reply is made; the patient comes with each
    // question. An empty list still gets its step, and a sentence that says so.
    const { world, patient, sessions, timezone } = asked
    const facts = historyFacts(patient, kind)
    answer.step({
      name: 'read_record',
      doing: `Reading ${patient.first_name}'s ${name}`,
      done: `Read the ${name}`,
      result: { type: 'items', items: facts.map(({ text }) => ({ label: text })) },
    })
    // The table is an addition, shown only when the question has the word "table" and there is an
    // entry to take the columns from.
    if (/\btable\b/i.test(asked.text) && facts.length > 0)
      answer.show(tableOf(patient, kind), 'Making the table')
    // The first session that has facts is used, so sessions have to come latest first. If none of
    // its facts fits inNotes, the part about the note is left out; older notes are not tried.
    const latest = sessions.find((visit) => sessionFacts(world, visit).length > 0)
    const noted = latest ? sessionFacts(world, latest).filter(({ text }) => inNotes.test(text)) : []
    return [
      facts.length > 0
        ? `${patient.first_name}'s record lists these ${name}:\n\n${listed(facts.map((fact) => answer.cite(fact)))}`
        : `${patient.first_name}'s record lists no ${name}.`,
      latest &&
        noted.length > 0 &&
        `The note of ${dayText(latest.start_date, timezone)} says:\n\n${listed(noted.map((fact) => answer.cite(fact)))}`,
    ]
      .filter(Boolean)
      .join('\n\n')
  }

export const identity: Reply<PatientQuestion> = ({ world, patient }, answer) => {
  const { id, first_name, date_of_birth } = patient
  if (!date_of_birth) return `${first_name}'s record has no date of birth.`
  const today = world.clock.today()
  // Both are month and day with leading zeros, so comparing the text compares the dates. Born
  // 1980-06-15 and asked on 2024-03-10, "03-10" comes before "06-15", which gives 2024 - 1980 - 1
  // = 43. On the birthday itself the new age counts.
  const hadBirthday = today.slice(5) >= date_of_birth.slice(5)
  const age = Number(today.slice(0, 4)) - Number(date_of_birth.slice(0, 4)) - (hadBirthday ? 0 : 1)
  const source = newSource({ id: `patient-${id}`, kind: 'chart', label: 'Patient', passage: date_of_birth })
  // A date without a time has to be shown in UTC: read as midnight UTC, it would fall on the day
  // before in a zone west of it.
  const text = `${first_name} was born on ${dayText(date_of_birth, 'UTC')} and is ${age} years old.`
  return answer.cite({ text, source })
}

export const overview: Reply<PatientQuestion> = (asked, answer) => {
  const { patient } = asked
  const facts = [...wholeHistory(patient), ...memoryFacts(patient)]
  answer.step({
    name: 'read_record',
    doing: `Reading ${patient.first_name}'s record`,
    done: 'Read the whole record',
    summary: `${facts.length} entries`,
  })
  // An empty history is not the end of the answer: the latest session is summed up instead, with
  // its own steps after this one.
  if (facts.length === 0) return `The medical history is still empty.\n\n${lastSession(asked, answer)}`
  // A Set keeps the order of first appearance, so the headings follow the facts. History and
  // memory entries with the same heading come together under it.
  const headings = [...new Set(facts.map(({ heading }) => heading))]
  return headings
    .map((heading) => {
      const lines = facts.filter((fact) => fact.heading === heading).map((fact) => answer.cite(fact))
      return `**${heading}**\n\n${listed(lines)}`
    })
    .join('\n\n')
}

export const readings: Reply<PatientQuestion> = ({ world, patient, sessions }, answer) => {
  const found = readingsOf(world, patient)
  const [latest] = sessions
  // Only the very latest session is looked at here, even if it has no note. Two or three digits
  // are needed on both sides of the slash: "120/80" fits, "5/10" does not.
  const noted = latest ? sessionFacts(world, latest).filter(({ text }) => /\d{2,3}\/\d{2,3}/.test(text)) : []
  if (!found && noted.length === 0) return `I found no readings in ${patient.first_name}'s record.`
  return [
    found && showReadings(found, answer),
    noted.length > 0 &&
      `The latest note has these measurements:\n\n${listed(noted.map((fact) => answer.cite(fact)))}`,
  ]
    .filter(Boolean)
    .join('\n\n')
}

/**
 * Shows the chart as a side effect and returns only the text to go with it. The step previews the
 * first six rows, while the chart and the figures are made from all of them.
 */
function showReadings(
  { title, x_key, series, data, source }: NonNullable<ReturnType<typeof readingsOf>>,
  answer: Answer,
): string {
  answer.narrate("There is a file with readings. I'll draw them.")
  answer.step({
    name: 'read_file',
    doing: `Reading ${source.label}`,
    done: `Read ${source.label}`,
    result: { type: 'rows', columns: [{ key: x_key, label: 'Day' }, ...series], rows: data.slice(0, 6) },
    summary: `${data.length} rows`,
  })
  answer.show({ type: 'Chart', props: { kind: 'line', title, x_key, series, data } }, 'Drawing the chart')
  // Each series gets its own line, and all lines cite the one file they were read from.
  const lines = series.map(({ key, label }) => {
    const { lowest, highest, mean } = spread(data, key)
    return answer.cite({ text: `${label}: between ${lowest} and ${highest}, on average ${mean}.`, source })
  })
  return `${title}, ${data.length} days:\n\n${listed(lines)}`
}

export const files: Reply<PatientQuestion> = ({ world, patient, timezone }, answer) => {
  const stored = filesOf(world, patient)
  answer.step({
    name: 'list_documents',
    doing: `Looking at ${patient.first_name}'s files`,
    done: 'Looked at the files',
    result: { type: 'files', files: stored.slice(0, 8).map(({ name }) => ({ name })) },
    summary: `${stored.length} files`,
  })
  if (stored.length === 0) return `${patient.first_name} has no files yet.`
  // Only failed files are counted here. One that is neither ready nor failed is in the total, but
  // in neither of the two groups.
  const unread = stored.filter(({ state }) => state === 'failed')
  // The limit comes after the filter, so files that can't be read take none of the eight places.
  const lines = stored
    .filter(({ state }) => state === 'ready')
    .slice(0, 8)
    .map((file) =>
      answer.cite({
        text: `${file.name}, added on ${dayText(file.uploaded_at, timezone)}`,
        source: fileSource(file),
      }),
    )
  return [
    `${patient.first_name} has ${stored.length} files. The latest that I can read:`,
    listed(lines),
    unread.length > 0 && `${unread.length} files could not be read.`,
  ]
    .filter(Boolean)
    .join('\n\n')
}
