import { CONSULTATIONS, playedFor } from './catalogue.ts'
import type { Consultation, Fact, Language, Topic } from './consultation.ts'
import { heardLanguage } from './heard-language.ts'
import { heardName } from './heard-name.ts'
import { plainWords } from './plain-words.ts'
import { mainLanguage } from './transcript.ts'

type Line = { text: string }
type Names = { first_name: string; last_name: string }

export type Finding = { topic: Topic; text: string; isDetail?: boolean }

/** What a transcript says, in the order of a note and in the language heard most. */
export type Findings = {
  language: Language
  title: string | null
  /** One sentence on what the talk is about; null when it cannot be told. */
  summary: string | null
  findings: Finding[]
}

/** Everything that is known after the whole conversation. */
export function allFindings(script: Consultation, language = mainLanguage(script)): Findings {
  const findings = script.facts.map((fact) => toFinding(fact, language))
  return { language, title: script.title[language], summary: script.summary[language], findings }
}

const toFinding = ({ topic, isDetail, ...texts }: Fact, language: Language): Finding => ({
  topic,
  text: texts[language],
  isDetail,
})

/** Reads a transcript. Nothing gets into the findings that was not said in it. */
export function findingsOf(lines: Line[], patient?: Names, wanted?: Language): Findings {
  const texts = lines.map(({ text }) => text)
  const language = wanted ?? heardLanguage(texts) ?? 'en'
  const known = recognise(plainWords(texts.join(' ')))
  if (!known) return { language, title: null, summary: null, findings: ownSentences(lines) }
  const { title, summary, facts } = playedFor(known.script, patient ?? heardName(texts))
  const findings = facts.filter((_, index) => known.heard[index]).map((fact) => toFinding(fact, language))
  return {
    language,
    title: title[language],
    summary: summary[language],
    findings: findings.length > 0 ? findings : ownSentences(lines),
  }
}

const KNOWN = CONSULTATIONS.map((script) => ({
  script,
  facts: script.facts.map(({ heard }) => plainWords(heard)),
  turns: script.turns.map(({ text }) => plainWords(text)),
}))

/** The consultation that was recorded, whatever the visit is called by now, and which of its facts were heard. */
function recognise(spoken: string): { script: Consultation; heard: boolean[] } | undefined {
  const isSpoken = (text: string) => spoken.includes(text)
  const count = (heard: boolean[]) => heard.filter(Boolean).length
  const compared = KNOWN.map(({ script, facts }) => ({ script, heard: facts.map(isSpoken) }))
  const [best] = compared.toSorted((a, b) => count(b.heard) - count(a.heard))
  if (best && count(best.heard) > 0) return best
  // The first words of a conversation hold no fact yet.
  const begun = KNOWN.find(({ turns }) => turns.some(isSpoken))
  return begun && { script: begun.script, heard: [] }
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
