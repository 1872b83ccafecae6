import type { StoredPatient } from '../../patient/stored.ts'
import type { StoredVisit } from '../../visit/stored.ts'
import { wholeHistory } from '../facts/history.ts'
import { sessionFacts, sessionName } from '../facts/sessions.ts'
import type { Answer } from './answer.ts'
import { dayText, type Question } from './question.ts'

type Records = Question & { patient?: StoredPatient; sessions: StoredVisit[] }

/** A summary to download. */
export function writeFile({ world, patient, sessions, timezone }: Records, answer: Answer): string {
  const name = patient ? `${patient.first_name} ${patient.last_name}` : 'Latest sessions'
  const history = patient ? wholeHistory(patient).map(({ heading, text }) => `- ${heading}: ${text}`) : []
  const notes = sessions
    .slice(0, 3)
    .flatMap((visit) => [
      '',
      `## ${sessionName(visit)}, ${dayText(visit.start_date, timezone)}`,
      '',
      ...sessionFacts(world, visit).map(({ text }) => `- ${text}`),
    ])
  const text = [`# ${name}`, '', ...history, ...notes, ''].join('\n')
  answer.beats.push({ type: 'file', name: `${name}.md`, mime_type: 'text/markdown', text })
  return `I put the facts for it into a file: it holds ${history.length} entries of the history and the notes of the latest ${Math.min(3, sessions.length)} sessions.`
}
