import type { SpokenTurn } from './spoken-turns.ts'

export type TurnOptions = { withLanguage: boolean; withSpeaker: boolean; maxSpeakers: number }

/** A turn as the speech service sends it. Unformatted text has neither capitals nor punctuation. */
export function turnMessage(turn: SpokenTurn, isFormatted: boolean, options: TurnOptions) {
  const words = turn.words.map(({ text, start, end }, index) => ({
    text: isFormatted ? text : unformatted(text),
    start,
    end,
    confidence: 0.98,
    word_is_final: turn.isOver || index < turn.words.length - 1,
  }))
  return {
    type: 'Turn',
    turn_order: turn.order,
    turn_is_formatted: isFormatted,
    end_of_turn: turn.isOver,
    transcript: words.map(({ text }) => text).join(' '),
    end_of_turn_confidence: turn.isOver ? 0.92 : 0.08,
    words,
    ...(options.withLanguage && { language_code: turn.script.language, language_confidence: 0.97 }),
    ...(options.withSpeaker && { speaker_label: speakerLabel(turn, options.maxSpeakers) }),
  }
}

/** One word is too little to know a voice by. */
function speakerLabel({ script, words }: SpokenTurn, maxSpeakers: number): string {
  if (words.length < 2) return 'UNKNOWN'
  return String.fromCodePoint(65 + Math.min(script.speaker, maxSpeakers - 1))
}

function unformatted(word: string): string {
  return word.toLowerCase().replaceAll(/^[¿¡"(]+|[.,;:!?")]+$/g, '')
}
