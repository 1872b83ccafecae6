import { CONSULTATIONS, playedFor } from './catalogue.ts'
import type { Consultation, Fact, Language, Topic } from './consultation.ts'
import { heardLanguage } from './heard-language.ts'
import { heardName } from './heard-name.ts'
import { ownFindings } from './own-talk/own-findings.ts'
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
  const known = recognise(texts)
  if (!known) return { language, ...ownFindings(texts, language) }
  const { title, summary, facts } = playedFor(known.script, patient ?? heardName(texts))
  const findings = facts.filter((_, index) => known.heard[index]).map((fact) => toFinding(fact, language))
  return {
    language,
    title: title[language],
    summary: summary[language],
    findings: findings.length > 0 ? findings : ownFindings(texts, language).findings,
  }
}

const KNOWN = CONSULTATIONS.map((script) => ({
  script,
  facts: script.facts.map(({ heard }) => plainWords(heard)),
  turns: script.turns.map(({ text }) => plainWords(text)),
}))

/** The consultation that was recorded, whatever the visit is called by now, and which of its facts were heard. */
function recognise(texts: string[]): { script: Consultation; heard: boolean[] } | undefined {
  const lines = texts.map(plainWords)
  const played = KNOWN.find(({ turns }) => isMostlyIn(turns, lines))
  if (!played) return undefined
  const spoken = lines.join(' ')
  return { script: played.script, heard: played.facts.map((fact) => spoken.includes(fact)) }
}

/** Everybody says "Good morning", and some have no fever: only most of the words tell that a script was played. */
function isMostlyIn(turns: string[], lines: string[]): boolean {
  const shared = lines.map((line) =>
    Math.max(
      ...turns.map((turn) => (turn.includes(line) ? line.length : line.includes(turn) ? turn.length : 0)),
    ),
  )
  return shared.reduce((sum, length) => sum + length, 0) * 2 > lines.join('').length
}
