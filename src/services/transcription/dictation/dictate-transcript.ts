import { isLanguageCode, type LanguageCode } from '@desktop/languages'
import type { SpeechTurn } from '../speech/messages'

/**
 * The text of one dictation. The service may end a turn twice, the second time formatted, and counts its turns anew on
 * every connection.
 */
export function createDictateTranscript(fixedLanguage: () => LanguageCode | null) {
  const turns = new Map<number, string>()
  const heardIn = new Map<LanguageCode, number>()
  let lastLanguage: LanguageCode | null = null
  let firstOrder = 0
  let isTurnOpen = false

  function hear({ transcript, ...turn }: SpeechTurn) {
    const text = transcript.trim()
    if (text === '') return
    isTurnOpen = !turn.isOver
    if (isTurnOpen) return
    const order = firstOrder + (turn.order ?? turns.size)
    turns.set(order, text)
    if (isLanguageCode(turn.languageCode)) {
      lastLanguage = turn.languageCode
      heardIn.set(lastLanguage, (heardIn.get(lastLanguage) ?? 0) + 1)
    }
  }

  function mostHeard() {
    const most = Math.max(...heardIn.values())
    const leading = [...heardIn.keys()].filter((language) => heardIn.get(language) === most)
    return leading.length === 1 ? (leading[0] ?? null) : lastLanguage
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
