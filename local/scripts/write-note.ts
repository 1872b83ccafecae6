import type { Bilingual, Topic } from './consultation.ts'
import type { Finding, Findings } from './findings.ts'
import { shareFindings } from './section-topics.ts'

export const NOT_DISCUSSED: Bilingual = { en: 'Not discussed.', es: 'No se trató.' }

type Part = { heading: Bilingual; topics: Topic[]; as: 'p' | 'ul' | 'ol' }

/** How a tailored note is built: prose for what was told, lists for what is to be done. */
export const OUTLINE: Part[] = [
  { heading: { en: 'Reason for visit', es: 'Motivo de consulta' }, topics: ['reason'], as: 'p' },
  { heading: { en: 'History', es: 'Historia actual' }, topics: ['story', 'review'], as: 'p' },
  { heading: { en: 'Background', es: 'Antecedentes' }, topics: ['past', 'habits'], as: 'ul' },
  { heading: { en: 'Medication', es: 'Medicación' }, topics: ['medicines'], as: 'ul' },
  { heading: { en: 'Allergies', es: 'Alergias' }, topics: ['allergies'], as: 'p' },
  { heading: { en: 'Findings', es: 'Hallazgos' }, topics: ['examination', 'results'], as: 'ul' },
  { heading: { en: 'Assessment', es: 'Valoración' }, topics: ['assessment'], as: 'ul' },
  { heading: { en: 'Plan', es: 'Plan' }, topics: ['plan', 'next'], as: 'ol' },
]

/** The note as HTML, with the headings for which something was said. */
export function writeTailoredNote({ findings, language }: Findings): string {
  const parts = OUTLINE.map(({ heading, topics, as }) => {
    const texts = about(findings, topics).map(escapeHtml)
    if (texts.length === 0) return ''
    const content = as === 'p' ? `<p>${texts.join(' ')}</p>` : `<${as}>${texts.map(toItem).join('')}</${as}>`
    return `<h2>${heading[language]}</h2>${content}`
  })
  return parts.join('') || `<p>${NOT_DISCUSSED[language]}</p>`
}

/** The text of each section: one statement a line, or for a short note one line with what matters most. */
export function writeSections(
  { findings, language }: Findings,
  names: string[],
  { isShort = false } = {},
): string[] {
  const wanted = isShort ? findings.filter(({ isDetail }) => !isDetail) : findings
  return shareFindings(wanted, names).map(
    (found) => found.map(({ text }) => text).join(isShort ? ' ' : '\n') || NOT_DISCUSSED[language],
  )
}

export function countWords(text: string): number {
  return text.replaceAll(/<[^>]*>/g, ' ').match(/\S+/g)?.length ?? 0
}

function about(findings: Finding[], topics: Topic[]): string[] {
  return topics.flatMap((topic) =>
    findings.filter((finding) => finding.topic === topic).map(({ text }) => text),
  )
}

const toItem = (text: string) => `<li>${text}</li>`

function escapeHtml(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;')
}
