import { CONSULTATIONS, playedFor } from './catalogue.ts'
import type { Bilingual, Language } from './consultation.ts'
import { NOT_DISCUSSED, OUTLINE } from './write-note.ts'

type Names = { first_name: string; last_name: string }

/** Puts every statement that the scripts know into the other language; what people wrote themselves stays. */
export function translate(text: string, to: Language, patient?: Names): string {
  const from = to === 'en' ? 'es' : 'en'
  const known: Bilingual[] = [
    NOT_DISCUSSED,
    ...CONSULTATIONS.flatMap((script) => playedFor(script, patient).facts),
    // Headings stand in tags, so that a word of a sentence is never taken for one.
    ...OUTLINE.map(({ heading }) => ({ en: `>${heading.en}<`, es: `>${heading.es}<` })),
  ]
  return known.reduce((translated, sentence) => translated.replaceAll(sentence[from], sentence[to]), text)
}
