import { z } from 'zod'

export const language = z.enum(['en', 'es'])
export type Language = z.infer<typeof language>

export type Bilingual = Record<Language, string>

/** What a fact is about. A note puts the facts of one or more topics under each of its headings. */
export type Topic =
  | 'reason'
  | 'story'
  | 'review'
  | 'past'
  | 'medicines'
  | 'allergies'
  | 'habits'
  | 'examination'
  | 'results'
  | 'assessment'
  | 'plan'
  | 'next'

/** `speaker` counts from 0 in the order of `Consultation.speakers`. */
export type ScriptedTurn = { speaker: number; language: Language; text: string }

export type Fact = Bilingual & {
  topic: Topic
  /** Words of the conversation that state it: a note holds the fact only when they were recorded. */
  heard: string
  /** A short note does without it. */
  isDetail?: boolean
}

type ScriptedSpeaker = { role: 'lead' | 'other'; name: string | null; description: Bilingual }

/**
 * One invented conversation, and what a careful listener knows after it. Texts may hold `{first}` and
 * `{full}`, the names of the patient it is played for.
 */
export type Consultation = {
  name: string
  title: Bilingual
  /** One sentence that tells a speech service what the talk is about. */
  summary: Bilingual
  /** Who it is when the visit has no patient yet. */
  patient: { first_name: string; last_name: string }
  speakers: ScriptedSpeaker[]
  turns: ScriptedTurn[]
  facts: Fact[]
  /** Words that a speech service gets wrong here, with the right ones and the reason. */
  misheard: { original: string; corregido: string; motivo: string }[]
  /** A word that stays doubtful even in the corrected transcript. */
  uncertain: string
}

export const says =
  (speaker: number, language: Language) =>
  (text: string): ScriptedTurn => ({ speaker, language, text })
