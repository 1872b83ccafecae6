import type { Consultation, Language, ScriptedTurn } from './consultation.ts'

export type TranscriptEntry = {
  id: number
  speaker: string
  text: string
  /** Epoch seconds, with fractions. */
  timestamp: number
  order: number
}

export type SpeakerProfile = {
  speaker: string
  role: 'lead' | 'other'
  name: string | null
  description: string
  same_as: string | null
}

/** The turns in the order they are spoken. After the last one a conversation goes on from its second. */
export function turnAt({ turns }: Consultation, index: number): ScriptedTurn {
  const position = index < turns.length ? index : 1 + ((index - turns.length) % (turns.length - 1))
  return turns.at(position)!
}

// Recorded time that one turn of a server transcript takes.
const SECONDS_A_TURN = 6

/** What a recording of that length holds, from turn `from` on. */
export function transcribe(
  script: Consultation,
  { startedAt, seconds, from = 0 }: { startedAt: string; seconds: number; from?: number },
): TranscriptEntry[] {
  const start = Date.parse(startedAt) / 1000
  return Array.from({ length: Math.ceil(seconds / SECONDS_A_TURN) }, (_, index) => {
    const { speaker, text } = turnAt(script, from + index)
    const order = from + index + 1
    return {
      id: order,
      speaker: `speaker-${speaker + 1}`,
      text,
      timestamp: start + index * SECONDS_A_TURN,
      order,
    }
  })
}

/** The language of most turns. */
export function mainLanguage({ turns }: Consultation): Language {
  return turns.filter(({ language }) => language === 'es').length * 2 > turns.length ? 'es' : 'en'
}

export function speakerProfiles(script: Consultation): SpeakerProfile[] {
  const language = mainLanguage(script)
  return script.speakers.map(({ role, name, description }, index) => ({
    speaker: `speaker-${index + 1}`,
    role,
    name,
    description: description[language],
    same_as: null,
  }))
}
