import { CONSULTATIONS, playedFor } from './catalogue.ts'
import type { Consultation, Fact, Language, Topic } from './consultation.ts'
import { heardLanguage } from './heard-language.ts'
import { plainWords } from './plain-words.ts'

type Line = { text: string }
type Names = { first_name: string; last_name: string }

export type Finding = { topic: Topic; text: string }

/** What a transcript says, in the order of a note and in the language heard most. */
export type Findings = {
  language: Language
  title: string | null
  /** One sentence on what the talk is about; null when it cannot be told. */
  summary: string | null
  findings: Finding[]
}

/** Reads a transcript. Nothing gets into the findings that was not said in it. */
export function findingsOf(lines: Line[], patient?: Names, wanted?: Language): Findings {
  const language = wanted ?? heardLanguage(lines.map(({ text }) => text)) ?? 'en'
  const spoken = plainWords(lines.map(({ text }) => text).join(' '))
  const script = recognise(spoken)
  if (!script) return { language, title: null, summary: null, findings: ownSentences(lines) }
  const played = playedFor(script, patient)
  const facts = played.facts.filter((fact) => isHeard(fact, spoken))
  return {
    language,
    title: played.title[language],
    summary: played.summary[language],
    findings:
      facts.length > 0
        ? facts.map((fact) => ({ topic: fact.topic, text: fact[language] }))
        : ownSentences(lines),
  }
}

/** The consultation that was recorded, whatever the visit is called by now. */
function recognise(spoken: string): Consultation | undefined {
  const scored = CONSULTATIONS.map((script) => ({
    script,
    score:
      script.facts.filter((fact) => isHeard(fact, spoken)).length * 10 +
      script.turns.filter(({ text }) => spoken.includes(plainWords(text))).length,
  }))
  const best = scored.toSorted((a, b) => b.score - a.score)[0]
  return best && best.score > 0 ? best.script : undefined
}

function isHeard(fact: Fact, spoken: string): boolean {
  return spoken.includes(plainWords(fact.heard))
}

// The first pattern that fits says what a sentence of an unknown conversation is about; the rest is the story.
const SIGNS: [Topic, RegExp][] = [
  ['allergies', /\ballerg|alergi/i],
  ['next', /\b(see you|come back|return|call us|nos vemos|vuelva|llame)\b/i],
  ['plan', /\b(we'll|I'll|let's|start|stop|prescribe|order|refer|vamos a|le doy|suspend)/i],
  ['medicines', /\b(milligrams?|mg|tablets?|pills?|miligramos|pastillas?)\b/i],
  ['examination', /\b(\d+ over \d+|\d+ sobre \d+|pulse|pulso|temperature|temperatura|lungs|pulmones)\b/i],
]

// Shorter sentences are greetings and answers such as "Yes, of course."
const FEWEST_WORDS = 5

function ownSentences(lines: Line[]): Finding[] {
  const sentences = lines
    .flatMap(({ text }) => text.match(/[^.!?¿¡]+[.!?]*/g) ?? [])
    .map((text) => text.trim())
  return sentences
    .filter((text) => !text.endsWith('?') && text.split(/\s+/).length >= FEWEST_WORDS)
    .map((text) => ({ topic: SIGNS.find(([, sign]) => sign.test(text))?.[0] ?? 'story', text }))
}
