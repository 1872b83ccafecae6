/*
 * Answers questions asked outside a patient's chat. A patient named in the question comes first
 * and is handed to patientReply; otherwise the first fitting pattern picks the reply, and
 * searchPatients takes the rest. Patients whom the user can't open are left out before names are
 * compared, so naming one has no effect.
 */
import { canOpenPatient } from '../../../../core/people/people.ts'
import { plainWords } from '../../../../scripts/plain-words.ts'
import type { StoredPatient } from '../../../patient/stored.ts'
import { heldSessions } from '../../facts/sessions.ts'
import { patientReply } from '../patient/patient-reply.ts'
import type { Question, Reply } from '../question.ts'
import { SMALL_TALK, smallTalk } from '../small-talk.ts'
import { counts } from './counts-reply.ts'
import { schedule } from './schedule-reply.ts'
import { searchPatients } from './search-patients.ts'
import { week } from './week-reply.ts'

const CAPABILITIES = `I answer from your own records, and say where each statement stands. For example:

- **Sessions**: what happened this week, what was planned with a patient, what changed since the last time
- **Patients**: medications, allergies, history and files. Type @ to bring a patient in
- **Documents**: attach a file and ask about it
- **Evidence**: turn on "Evidence" to search curated medical sources only

I can also draw charts and tables, and write files for you.`

const REPLIES: [RegExp, Reply<Question>][] = [
  [/what can you|help me with|how do you work|capabilit/i, () => CAPABILITIES],
  [SMALL_TALK, smallTalk],
  [/how many/i, counts],
  [/\bweek\b|yesterday|\b(did|have) I (see|seen|have)\b/i, week],
  [/schedule|planned|upcoming|tomorrow|today|next (session|visit|appointment|patient)|calendar/i, schedule],
]

/** About the whole practice, or about a patient whom the question names. */
export const practiceReply: Reply<Question> = (asked, answer) => {
  const patient = namedPatient(asked)
  // This comes before the patterns, so "What is planned for Anna?" is answered from Anna's record
  // and not from the schedule.
  if (patient) return aboutNamed(asked, patient)(asked, answer)
  const reply = REPLIES.find(([pattern]) => pattern.test(asked.text))?.[1] ?? searchPatients
  return reply(asked, answer)
}

function namedPatient({ world, user, text }: Question): StoredPatient | undefined {
  // The possessive ending is removed so that "Anna's" is found as "Anna". The spaces around the
  // text and around each name make only whole words fit: "Ann" is not found in "Anna".
  const said = ` ${plainWords(text.replaceAll(/['’]s\b/g, ''))} `
  const known = world.collection('patients').filter((patient) => canOpenPatient(world, user, patient))
  const named = (nameOf: (patient: StoredPatient) => string) =>
    known.filter((patient) => said.includes(` ${plainWords(nameOf(patient))} `))
  // A full name decides at once, and the first one found is taken.
  const [fullyNamed] = named(({ first_name, last_name }) => `${first_name} ${last_name}`)
  const others = named(({ first_name }) => first_name)
  // A first name alone has to fit exactly one patient. If two are called Anna, neither is chosen
  // and the question is treated as one about the whole practice.
  return fullyNamed ?? (others.length === 1 ? others[0] : undefined)
}

const aboutNamed =
  ({ world, user }: Question, patient: StoredPatient): Reply<Question> =>
  ({ text, timezone }, answer) => {
    const label = `Go on in ${patient.first_name}'s chat`
    // The suggestion carries the question along as the prompt, so it can be asked again in the
    // patient's own chat.
    answer.suggestions.push({ kind: 'open_patient_chat', label, patient_id: patient.id, prompt: text })
    const sessions = heldSessions(world, user, patient)
    // The sessions are narrowed to this patient, as the replies for a patient take all they are
    // given to be about one person. There are no documents to pass on.
    return patientReply({ world, user, text, timezone, patient, sessions, documents: [] }, answer)
  }
