import { TRANSCRIPT_SPEAKER } from '@/services/visits/records'
import type { LiveVisit } from './records'
import { isTakeover } from './takeover-steps'

type Recording = Pick<LiveVisit, 'transcript' | 'recordingInterruptions'>
type Line = LiveVisit['transcript'][number]

export const isNamed = ({ speaker }: Line) => speaker !== TRANSCRIPT_SPEAKER.UNKNOWN

/**
 * Another device has taken the session over and found nobody named in it, so it numbers the speakers by itself: its speaker 1
 * may be speaker 2 here.
 */
export function isNumberedAnew(stored: Recording, own: Recording) {
  const takeover = stored.recordingInterruptions.findLast(isTakeover)
  if (!takeover) return false
  const takenOverAt = Date.parse(takeover.startedAt)
  const isKnown = own.recordingInterruptions.some(({ startedAt }) => Date.parse(startedAt) === takenOverAt)
  return !isKnown && !stored.transcript.some((line) => isNamed(line) && line.timestamp * 1_000 < takenOverAt)
}

/** What a page brings to a transcript that went on without it. No name is better than the wrong one. */
export const linesFor = (stored: Recording, own: Recording) =>
  isNumberedAnew(stored, own)
    ? own.transcript.map((line) => (isNamed(line) ? { ...line, speaker: TRANSCRIPT_SPEAKER.UNKNOWN } : line))
    : own.transcript
