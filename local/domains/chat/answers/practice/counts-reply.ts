/*
 * Counts the patients whose records the user can open and the sessions the user has held, then
 * gives the same two numbers as a group of figures and as a sentence. Patients are filtered by
 * access before they are counted.
 */
import { canOpenPatient } from '../../../../core/people/people.ts'
import { heldSessions } from '../../facts/sessions.ts'
import type { Question, Reply } from '../question.ts'

export const counts: Reply<Question> = ({ world, user }, answer) => {
  const patients = world
    .collection('patients')
    .filter((patient) => canOpenPatient(world, user, patient)).length
  const sessions = heldSessions(world, user).length
  const stats = [
    { label: 'Patients', value: patients },
    { label: 'Finished sessions', value: sessions },
  ]
  answer.show({ type: 'StatGroup', props: { stats } }, 'Counting')
  return `You can open the records of ${patients} patients, and have finished ${sessions} sessions.`
}
