import { TURN_KIND, type LiveTurn } from '@/services/transcription/records'
import { TRANSCRIPT_SPEAKER } from '@/services/visits/records'
import type { Steps } from './events'
import { beginningTime } from './merge-transcripts'
import type { LiveVisit } from './records'

function hear(
  { transcript, partialTurn }: LiveVisit,
  { kind, ...turn }: LiveTurn,
  now: number,
): Partial<LiveVisit> {
  const speaker = turn.speaker ?? TRANSCRIPT_SPEAKER.UNKNOWN
  const begunAt = partialTurn?.timestamp
  if (kind === TURN_KIND.PARTIAL) {
    return { partialTurn: { speaker, text: turn.text, timestamp: begunAt ?? beginningTime(now) } }
  }
  return { transcript: [...transcript, { ...turn, speaker, begunAt }], partialTurn: null }
}

export const transcriptSteps: Steps<'turnHeard' | 'recordingSaved' | 'livePreviewChanged'> = {
  turnHeard: (live, { turn }, now) => hear(live, turn, now),
  recordingSaved: ({ saved }, { recording }) => ({ saved: { ...saved, ...recording } }),
  livePreviewChanged: (_, { hasEnded }) => ({ livePreviewEnded: hasEnded }),
}
