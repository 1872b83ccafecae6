import type { Fact } from '../facts/fact.ts'
import { documentFacts, filesOf, isShort } from '../facts/files.ts'
import { heldSessions } from '../facts/sessions.ts'
import { messagesOf } from '../stored.ts'
import { withoutWords } from '../turn/words.ts'
import { Answer } from './answer.ts'
import { attachmentsReply } from './attachments-reply.ts'
import { connectorReply } from './connector-reply.ts'
import { isSearch, patientReply } from './patient/patient-reply.ts'
import { practiceReply } from './practice/practice-reply.ts'
import type { Question } from './question.ts'
import { webReply } from './web-reply.ts'
import { addWishes, wishedReply } from './wished-replies.ts'

export type { Question } from './question.ts'

const CONTINUE = /^(continue|go on)\b/i

/** Works out an answer from what the practice's records hold. */
export async function answerTo(asked: Question): Promise<Answer> {
  const answer = new Answer()
  if (asked.connector_event) answer.text = connectorReply(asked, asked.connector_event, answer)
  else if (asked.attachments.length > 0) answer.text = await attachmentsReply(asked, answer)
  else answerFromRecords(asked, answer, await documentsOf(asked))
  return answer
}

/** The same without documents, for what must be there at once. */
export function quickAnswerTo(asked: Question): Answer {
  const answer = new Answer()
  answerFromRecords(asked, answer, [])
  return answer
}

function answerFromRecords(asked: Question, answer: Answer, documents: Fact[]): void {
  const isGoingOn = CONTINUE.test(asked.text)
  const question = isGoingOn ? { ...asked, text: earlierQuestion(asked) } : asked
  if (isGoingOn && !question.text) {
    answer.text = 'There is nothing to go on with yet.'
    return
  }
  const { world, user, chat, timezone } = question
  const patient = world.collection('patients').get(chat.patient_id)
  const sessions = heldSessions(world, user, patient)
  if (patient) {
    const label = `${patient.first_name} ${patient.last_name}`
    answer.context.push({ type: 'patient', id: patient.id, available: true, label, source: 'library' })
  }
  const records = { ...question, patient, sessions, documents }
  const isWeb = question.evidence || question.words.includes('web')
  const replyFromRecords = () =>
    patient
      ? patientReply({ world, user, text: question.text, timezone, patient, sessions, documents }, answer)
      : practiceReply(question, answer)
  answer.text = isWeb ? webReply(question, answer) : (wishedReply(records, answer) ?? replyFromRecords())
  addWishes(records, answer)
}

/** What was asked before somebody wrote "Continue where you left off." */
function earlierQuestion({ world, chat }: Question): string {
  const asked = messagesOf(world, chat)
    .filter(({ role }) => role === 'user')
    .map(({ content }) => withoutWords(content))
  return asked.findLast((content) => content && !CONTINUE.test(content)) ?? ''
}

/** Reading documents takes time, so it is done only for what nothing else answers. */
async function documentsOf({ world, chat, text }: Question): Promise<Fact[]> {
  const patient = world.collection('patients').get(chat.patient_id)
  if (!patient || !isSearch(text)) return []
  const read = await Promise.all(
    filesOf(world, patient)
      .filter((file) => isShort(file) && !file.name.endsWith('.csv'))
      .map((file) => documentFacts(world, file)),
  )
  return read.flat()
}
