import type { Consultation } from './consultation.ts'
import { dictation } from './dictation.ts'
import { followUp } from './follow-up.ts'
import { mixed } from './mixed.ts'
import { spanish } from './spanish.ts'
import { therapy } from './therapy.ts'

export const CONSULTATIONS = [followUp, spanish, mixed, therapy, dictation]

/** People choose scripts by hand with `#word`s in a visit's name, a chat message or a file's name. */
export function scriptWords(text: string | null): string[] {
  return [...(text ?? '').matchAll(/#([\w-]+)/g)].map(([, word = '']) => word.toLowerCase())
}

/** The consultation that somebody chose by hand for a visit. */
export const wishedConsultation = (name: string | null): Consultation | undefined =>
  CONSULTATIONS.find((script) => scriptWords(name).includes(script.name))

type Occasion = { name: string | null; visit_type: string | null }
type Patient = { first_name: string; last_name: string; script: string | null }

/** What is said in a visit, with the names of its patient. */
export function consultationOf(visit: Occasion, patient: Patient | undefined): Consultation {
  const usual = [patient?.script, visit.visit_type].map((name) =>
    CONSULTATIONS.find((script) => script.name === name),
  )
  return playedFor(wishedConsultation(visit.name) ?? usual.find(Boolean) ?? followUp, patient)
}

export function playedFor(script: Consultation, patient?: Omit<Patient, 'script'>): Consultation {
  const { first_name, last_name } = patient ?? script.patient
  const named = (text: string) =>
    text.replaceAll('{first}', first_name).replaceAll('{full}', `${first_name} ${last_name}`)
  return {
    ...script,
    patient: { first_name, last_name },
    speakers: script.speakers.map((speaker) => ({ ...speaker, name: speaker.name && named(speaker.name) })),
    turns: script.turns.map((turn) => ({ ...turn, text: named(turn.text) })),
    facts: script.facts.map((fact) => ({ ...fact, en: named(fact.en), es: named(fact.es) })),
  }
}
