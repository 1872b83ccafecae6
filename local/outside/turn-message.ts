import type { Said } from './recogniser.ts'

export type Turn = Said & { order: number; isOver: boolean }

type Details = { withLanguage: boolean; speakerLabel: string | undefined }

/** A turn as the speech service sends it. Until it is over it has neither capitals nor punctuation. */
export function turnMessage(turn: Turn, { withLanguage, speakerLabel }: Details) {
  const words = turn.words.map(({ text, start, end }, index) => ({
    text: turn.isOver ? text : unformatted(text),
    start,
    end,
    confidence: 0.98,
    word_is_final: turn.isOver || index < turn.words.length - 1,
  }))
  return {
    type: 'Turn',
    turn_order: turn.order,
    turn_is_formatted: turn.isOver,
    end_of_turn: turn.isOver,
    transcript: words.map(({ text }) => text).join(' '),
    end_of_turn_confidence: turn.isOver ? 0.92 : 0.08,
    words,
    ...(withLanguage && { language_code: turn.language, language_confidence: 0.97 }),
    ...(speakerLabel && { speaker_label: speakerLabel }),
  }
}

function unformatted(word: string): string {
  return word.toLowerCase().replaceAll(/^[¿¡"(]+|[.,;:!?")]+$/g, '')
}
