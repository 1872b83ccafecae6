import type { StoredPatient } from '../../patient/stored.ts'
import type { StoredVisit } from '../../visit/stored.ts'
import { historyFacts } from '../facts/history.ts'
import type { Answer } from './answer.ts'
import { BLOCKS } from './blocks.ts'
import { figuresReply } from './figures-reply.ts'
import { longReply } from './long-reply.ts'
import type { Question } from './question.ts'
import { writeFile } from './written-file.ts'

/** What people ask for with a `#word`, beside the ends of a turn. */

type Records = Question & { patient?: StoredPatient; sessions: StoredVisit[] }

const ASKS_FOR_FILE = /\b(write|draft|create|prepare)\b.*\b(letter|summary|report|file|document)\b/i
const ASKS_TO_REMEMBER = /^(please )?(remember|keep in mind|don't forget)( that)?\b/i
const TEN_CHARTS = Array.from({ length: 10 }, () => 'chart')
const PLAN = ['Read the latest sessions', 'Read the medical history', 'Compare both', 'Write the summary']

/** Undefined when the question itself is to be answered. */
export function wishedReply(records: Records, answer: Answer): string | undefined {
  const words = records.words.flatMap((word) => (word === 'charts' ? TEN_CHARTS : word))
  const drawn = words.flatMap((word) => {
    const draw = Object.hasOwn(BLOCKS, word) ? BLOCKS[word] : undefined
    if (!draw) return []
    const { block, text } = draw(records, answer)
    answer.show(block, 'Putting it together')
    return text
  })
  if (words.includes('file') || ASKS_FOR_FILE.test(records.text)) drawn.push(writeFile(records, answer))
  if (words.includes('remember') || ASKS_TO_REMEMBER.test(records.text)) drawn.push(remember(records, answer))
  if (words.includes('long')) return longReply(records, answer)
  if (words.includes('figures')) return figuresReply(answer)
  return drawn.length > 0 ? drawn.join('\n\n') : undefined
}

/** Writes what was said into the memory of the patient, or of the clinician in a practice chat. */
function remember({ world, user, patient, text }: Records, answer: Answer): string {
  const asked = text.replace(ASKS_TO_REMEMBER, '').trim() || 'Prefers short answers.'
  const content = asked.charAt(0).toUpperCase() + asked.slice(1)
  const owner = patient ?? world.collection('users').get(user.id)
  if (owner) owner.memory = [owner.memory, content].filter(Boolean).join('\n').slice(0, 4_000)
  answer.beats.push({ type: 'memory', scope: patient ? 'patient' : 'clinician', content })
  return `I'll remember that: ${content}`
}

/** Adds to whatever is answered. */
export function addWishes({ words, patient, world, user }: Records, answer: Answer): void {
  if (words.includes('plan')) {
    answer.plan = PLAN
    answer.finish = 'bounded'
  }
  if (words.includes('bounded')) answer.finish = 'bounded'
  if (words.includes('drive')) {
    answer.suggestions.push({ kind: 'share_drive_files', label: 'Share files from Drive', query: 'results' })
  }
  if (words.includes('connect')) {
    answer.suggestions.push({ kind: 'connect_connector', label: 'Connect Gmail', connector: 'gmail' })
  }
  if (words.includes('patient')) {
    const other = patient ?? world.collection('patients').find(({ team_id }) => team_id === user.team_id)
    if (!other) return
    const label = `Open ${other.first_name}'s chat`
    const hasAllergies = historyFacts(other, 'allergies').length > 0
    const prompt = hasAllergies ? `Which allergies does ${other.first_name} have?` : undefined
    answer.suggestions.push({
      kind: 'open_patient_chat',
      label,
      patient_id: other.id,
      ...(prompt && { prompt }),
    })
  }
}
