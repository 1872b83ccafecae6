import type { Consultation } from './consultation.ts'

export type EnhancedTranscription = {
  transcript: string
  unclassified: string[]
  substitutions: { original: string; corregido: string; motivo: string }[]
}

/** The transcript without the words that were misheard, one paragraph a turn; a doubtful word is marked. */
export function enhance(script: Consultation, lines: { text: string }[]): EnhancedTranscription {
  const spoken = lines.map(({ text }) => text).join('\n\n')
  const substitutions = script.misheard.filter(({ original }) => spoken.includes(original))
  const corrected = substitutions.reduce(
    (text, { original, corregido }) => text.replaceAll(original, corregido),
    spoken,
  )
  return {
    transcript: corrected.replace(new RegExp(`\\b${script.uncertain}\\b`), '[?: $&]'),
    unclassified: [],
    substitutions,
  }
}
