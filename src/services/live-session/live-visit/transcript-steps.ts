import { TURN_KIND, type LiveTurn } from '@/services/transcription/records'
import { TRANSCRIPT_SPEAKER } from '@/services/visits/records'
import type { Steps } from './events'
import type { LiveVisit } from './records'

function hear({ transcript }: LiveVisit, { kind, ...turn }: LiveTurn): Partial<LiveVisit> {
  const speaker = turn.speaker ?? TRANSCRIPT_SPEAKER.UNKNOWN
  if (kind === TURN_KIND.PARTIAL) return { partialTurn: { speaker, text: turn.text } }
  return { transcript: [...transcript, { ...turn, speaker }], partialTurn: null }
}

export const transcriptSteps: Steps<'turnHeard' | 'recordingSaved' | 'livePreviewChanged'> = {
  turnHeard: (live, { turn }) => hear(live, turn),
  recordingSaved: ({ saved }, { recording }) => ({ saved: { ...saved, ...recording } }),
  livePreviewChanged: (_, { hasEnded }) => ({ livePreviewEnded: hasEnded }),
}
