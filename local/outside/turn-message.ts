import type { Said, SpokenWord } from './recogniser.ts'
import type { Labels } from './voices.ts'

export type Turn = Said & { order: number; isOver: boolean }

type Details = { withLanguage: boolean; labels: Labels | undefined }

/** A turn as the speech service sends it. Until it is over it has neither capitals nor punctuation. */
export function turnMessage({ words: spoken, order, isOver, language }: Turn, details: Details) {
  const { withLanguage, labels } = details
  const words = wordsOf(spoken, isOver, labels)
  return {
    type: 'Turn',
    turn_order: order,
    turn_is_formatted: isOver,
    end_of_turn: isOver,
    transcript: words.map(({ text }) => text).join(' '),
    end_of_turn_confidence: isOver ? 0.92 : 0.08,
    words,
    ...(withLanguage && { language_code: language, language_confidence: 0.97 }),
    ...(labels && { speaker_label: labels.turn }),
  }
}

/** Only a word that won't change any more has a speaker. */
export const wordsOf = (words: SpokenWord[], isOver: boolean, labels: Labels | undefined) =>
  words.map(({ text, start, end }, index) => {
    const isFinal = isOver || index < words.length - 1
    return {
      text: isOver ? text : unformatted(text),
      start,
      end,
      confidence: 0.98,
      word_is_final: isFinal,
      ...(labels && isFinal && { speaker: labels.words[index] }),
    }
  })

function unformatted(word: string): string {
  return word.toLowerCase().replaceAll(/^[¿¡"(]+|[.,;:!?")]+$/g, '')
}
