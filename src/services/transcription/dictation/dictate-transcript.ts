import type { SpeechTurn } from '../speech/transcriber'

/** What the speech service is told to expect, and what it heard. */
export type SpokenLanguage = 'en' | 'es'

/**
 * The text of one dictation. The service may end a turn twice, the second time formatted, and counts its turns anew on
 * every connection.
 */
export function createDictateTranscript(fixedLanguage: () => SpokenLanguage | null) {
  const turns = new Map<number, string>()
  const heardIn = { en: 0, es: 0 }
  let lastLanguage: SpokenLanguage | null = null
  let firstOrder = 0
  let isTurnOpen = false

  function hear({ transcript, ...turn }: SpeechTurn) {
    const text = transcript.trim()
    if (text === '') return
    isTurnOpen = !turn.end_of_turn
    if (isTurnOpen) return
    const order = firstOrder + (turn.turn_order ?? turns.size)
    turns.set(order, text)
    if (turn.language_code === 'en' || turn.language_code === 'es') {
      lastLanguage = turn.language_code
      heardIn[lastLanguage] += 1
    }
  }

  function mostHeard() {
    if (heardIn.en === heardIn.es) return lastLanguage
    return heardIn.en > heardIn.es ? 'en' : 'es'
  }

  return {
    hear,
    nextConnection() {
      firstOrder = Math.max(firstOrder, ...[...turns.keys()].map((order) => order + 1))
    },
    /** Somebody was speaking when the service last said something. */
    isTurnOpen: () => isTurnOpen,
    hasWords: () => isTurnOpen || turns.size > 0,
    text: () =>
      [...turns]
        .toSorted(([one], [other]) => one - other)
        .map(([, text]) => text)
        .join(' '),
    language: () => fixedLanguage() ?? mostHeard(),
  }
}
