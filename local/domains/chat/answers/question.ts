import type { StoredUser } from '../../../core/people/people.ts'
import type { World } from '../../../core/world/world.ts'
import type { StoredPatient } from '../../patient/stored.ts'
import type { StoredVisit } from '../../visit/stored.ts'
import type { Fact } from '../facts/fact.ts'
import type { StoredChat } from '../stored.ts'
import type { Answer } from './answer.ts'

export type Attached = { id: string; name: string; patient_file_id: string | null }

export type ConnectorEvent =
  | { kind: 'connector_connected'; connector: 'google_drive' | 'gmail' | 'dropbox' }
  | { kind: 'drive_files_shared'; files: { id: string; name: string }[] }

export type Question = {
  world: World
  user: StoredUser
  chat: StoredChat
  text: string
  /** What people ask for with `#word`. */
  words: string[]
  timezone: string
  depth: 'quick' | 'deep'
  evidence: boolean
  attachments: Attached[]
  connector_event?: ConnectorEvent
}

/** A question about one patient, with what has been read so far. */
export type PatientQuestion = Pick<Question, 'world' | 'user' | 'text' | 'timezone'> & {
  patient: StoredPatient
  sessions: StoredVisit[]
  /** Lines of the patient's documents. */
  documents: Fact[]
}

/** Fills in the steps and gives back the text. */
export type Reply<Asked> = (asked: Asked, answer: Answer) => string

export const dayText = (time: string, timeZone: string): string =>
  new Intl.DateTimeFormat('en', { dateStyle: 'long', timeZone }).format(new Date(time))
