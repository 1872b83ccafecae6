import { withoutHesitation } from '../clean-up-dictation.ts'
import type { Finding, Findings } from '../findings.ts'
import { answered } from './answered.ts'
import { complaintIn } from './complaint.ts'
import { withDigits } from './digits.ts'
import { inNoteStyle } from './note-style.ts'
import { statementsOf } from './statements.ts'
import { topicOf } from './topic-of.ts'

/** Who dictates speaks as a note reads. */
const DICTATED = /\b(?:the|this) patient\b/i

/** The note has headings of its own. */
const LABEL = /^(?:impression|assessment|diagnosis|plan): (.)/i

/** What a talk says that nobody wrote in advance: its own sentences, sorted, and put as a note puts them. */
export function ownFindings(lines: string[], language: Findings['language']): Omit<Findings, 'language'> {
  const keepsWords = language === 'es' || lines.some((line) => DICTATED.test(line))
  const findings = statementsOf(lines.map((line) => withDigits(withoutHesitation(line)))).map(
    ({ text, question }): Finding => {
      const statement = question ? answered(question, text) : text
      // Who begins with "I" may have left the question behind.
      const asked = question && !/^I\b/.test(statement) ? topicOf(question) : undefined
      const topic = topicOf(statement) ?? asked ?? 'story'
      const written = statement.replace(LABEL, (_, letter: string) => letter.toUpperCase())
      return { topic, text: keepsWords ? written : inNoteStyle(written, topic) }
    },
  )
  const reason = findings.find(({ topic, text }) => topic === 'story' && complaintIn(text))
  if (reason) reason.topic = 'reason'
  const complaint = reason && complaintIn(reason.text)
  return {
    title: complaint?.replace(/^./, (letter) => letter.toUpperCase()) ?? null,
    summary: complaint ? `A visit about this: ${complaint}.` : null,
    findings,
  }
}
