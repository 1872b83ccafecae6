import type { LiveTurn } from '../records'
import { type Label, mostHeard, type Part, voiceOf } from './by-voice'
import type { SpeakerRevision } from './messages'

export type Speaker = NonNullable<LiveTurn['speaker']>

const SPEAKERS = ['speaker-1', 'speaker-2'] as const

interface ToldPart {
  part: Part
  label: Label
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
  const told: ToldPart[] = []
  const knownTurns = new Set<number | undefined>()
  let isSure = known === 'nobody yet'

  /** A third voice counts as the second. */
  function speakerOf(label: Label): Speaker | null {
    const letter = voiceOf(label)
    if (!letter || !isSure) return null
    const taken = new Set(speakers.values())
    const next = SPEAKERS.find((speaker) => !taken.has(speaker))
    if (next && !speakers.has(letter)) speakers.set(letter, next)
    return speakers.get(letter) ?? 'speaker-2'
  }

  function reviseTold() {
    for (const each of told) {
      const speaker = speakerOf(each.label)
      if (speaker === each.turn.speaker) continue
      each.turn = { ...each.turn, speaker }
      onRevised(each.turn)
    }
  }

  /** The service has heard the known speaker again. It may think better of the letter, too. */
  function hearKnown(label: Label, order?: number) {
    const letter = voiceOf(label)
    knownTurns.add(order)
    if (!letter || !known || known === 'nobody yet') return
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
    told: (turn: LiveTurn, part: Part) => void told.push({ turn, part, label: part.label }),
    revise({ order, label, words = [] }: SpeakerRevision) {
      if (knownTurns.has(order)) hearKnown(label, order)
      for (const each of told) {
        const { from, words: own = [] } = each.part
        if (each.part.order !== order) continue
        each.label = mostHeard(words.slice(from, from + own.length)) ?? label
      }
      reviseTold()
    },
    /** Takes the names of everything told here back. */
    forgetNames() {
      isSure = false
      reviseTold()
    },
  }
}
