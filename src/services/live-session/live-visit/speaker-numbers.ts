import { TRANSCRIPT_SPEAKER } from '@/services/visits/records'
import { isSameLine } from './merge-transcripts'
import type { LiveVisit } from './records'
import { lastTakeoverAt } from './takeover-steps'

/**
 * Whoever names somebody first numbers the speakers of a session. A window or device that takes it over sees those
 * names, and names nobody whose voice it doesn't know. But where no name had been saved by then, it numbers them anew:
 * its speaker 1 may be speaker 2 here.
 */

type Line = LiveVisit['transcript'][number]
type Stored = Pick<LiveVisit, 'transcript' | 'recordingInterruptions'>

export interface OwnWords extends Stored {
  /** What this page knew to be stored. One line with a name tells enough. */
  saved?: Pick<LiveVisit['saved'], 'transcript'>
}

export const isNamed = ({ speaker }: Line) => speaker !== TRANSCRIPT_SPEAKER.UNKNOWN

const has = (lines: readonly Line[], line: Line) => lines.some((each) => isSameLine(each, line))

export function isNumberedAnew(stored: Stored, own: OwnWords) {
  const known = own.saved?.transcript ?? []
  if (known.some(isNamed)) return false
  const named = stored.transcript.filter(isNamed)
  // Whoever has taken over may only be about to name them.
  if (named.length === 0) return lastTakeoverAt(stored) > lastTakeoverAt(own)
  // This page may have saved a name and taken it back since (`voices.ts`). But a line that it knows to be stored without
  // one was named elsewhere.
  const mayBeOwn = own.transcript.filter((line) => isNamed(line) || !has(known, line))
  return named.some((line) => !has(mayBeOwn, line))
}

/** What a page brings to a transcript that went on without it. No name is better than the wrong one. */
export const linesFor = (stored: Stored, own: OwnWords) =>
  isNumberedAnew(stored, own)
    ? own.transcript.map((line) => (isNamed(line) ? { ...line, speaker: TRANSCRIPT_SPEAKER.UNKNOWN } : line))
    : own.transcript
