import type { LiveTurn } from '../records'

export type Speaker = NonNullable<LiveTurn['speaker']>

const SPEAKERS = ['speaker-1', 'speaker-2'] as const

/** The service has other words for a voice that it doesn't know yet. */
const VOICE = /^[A-Z]$/

type Letter = string | null | undefined

interface ToldTurn {
  order: number | undefined
  letter: Letter
  turn: LiveTurn
}

/**
 * Who speaks on one connection. The service gives its letters anew on each, in the order in which it knows the voices:
 * - On a session's first connection the speakers are numbered in the same order.
 * - Later ones first hear somebody again whom the session knows (`known`). Until the service has a letter for that
 *   voice, everybody stays without a name: the wrong one would be worse.
 */
export function createSpeakers(known: Speaker | 'nobody yet' | null, onRevised: (turn: LiveTurn) => void) {
  const speakers = new Map<string, Speaker>()
  const told: ToldTurn[] = []
  const knownTurns = new Set<number | undefined>()
  let isSure = known === 'nobody yet'

  /** A third voice counts as the second. */
  function speakerOf(letter: Letter): Speaker | null {
    if (!letter || !VOICE.test(letter) || !isSure) return null
    const taken = new Set(speakers.values())
    const next = SPEAKERS.find((speaker) => !taken.has(speaker))
    if (next && !speakers.has(letter)) speakers.set(letter, next)
    return speakers.get(letter) ?? 'speaker-2'
  }

  function reviseTold() {
    for (const each of told) {
      const speaker = speakerOf(each.letter)
      if (speaker === each.turn.speaker) continue
      each.turn = { ...each.turn, speaker }
      onRevised(each.turn)
    }
  }

  /** The service has heard the known speaker again. It may think better of the letter, too. */
  function hearKnown(letter: Letter, order?: number) {
    knownTurns.add(order)
    if (!letter || !VOICE.test(letter) || !known || known === 'nobody yet') return
    if (speakers.get(letter) === known) return
    speakers.clear()
    speakers.set(letter, known)
    isSure = true
    reviseTold()
  }

  return {
    speakerOf,
    hearKnown,
    /** Finished turns may get another letter later. */
    told: (turn: LiveTurn, letter: Letter, order?: number) => void told.push({ turn, letter, order }),
    revise(order: number, letter: Letter) {
      if (knownTurns.has(order)) hearKnown(letter, order)
      for (const each of told) if (each.order === order) each.letter = letter
      reviseTold()
    },
    /** Takes the names of everything told here back. */
    forgetNames() {
      isSure = false
      reviseTold()
    },
  }
}
