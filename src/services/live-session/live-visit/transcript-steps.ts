import { TURN_KIND, type LiveTurn } from '@/services/transcription/records'
import { TRANSCRIPT_SPEAKER } from '@/services/visits/records'
import type { LiveVisit, SavedRecording, TakeStep } from './records'

type Lines = LiveVisit['transcript']

/**
 * Lines are known by their times wherever several windows bring theirs together. So none is from before the last one,
 * although the computer's clock may have been set back since.
 */
export const withLine = (lines: Lines, line: Lines[number]): Lines => [
  ...lines,
  { ...line, timestamp: Math.max(line.timestamp, lines.at(-1)?.timestamp ?? 0) },
]

const speakerOf = ({ speaker }: Pick<LiveTurn, 'speaker'>) => speaker ?? TRANSCRIPT_SPEAKER.UNKNOWN

function hear({ transcript }: LiveVisit, { kind, ...turn }: LiveTurn): Partial<LiveVisit> {
  const speaker = speakerOf(turn)
  if (kind === TURN_KIND.PARTIAL) return { partialTurn: { speaker, text: turn.text } }
  return { transcript: withLine(transcript, { ...turn, speaker }), partialTurn: null }
}

/** Its line may stand there with a later time, see `withLine`. */
function reviseSpeaker({ transcript }: LiveVisit, turn: LiveTurn): Partial<LiveVisit> {
  const index = transcript.findIndex(
    ({ text, timestamp }) => text === turn.text && timestamp >= turn.timestamp,
  )
  const line = transcript[index]
  return line ? { transcript: transcript.with(index, { ...line, speaker: speakerOf(turn) }) } : {}
}

export const transcriptSteps = <Taken>(take: TakeStep<Taken>) => ({
  applyTurn: (turn: LiveTurn) => take((live) => hear(live, turn)),
  reviseSpeaker: (turn: LiveTurn) => take((live) => reviseSpeaker(live, turn)),
  markRecordingSaved: (recording: SavedRecording) =>
    take(({ saved }) => ({ saved: { ...saved, ...recording } })),
  setLivePreviewEnded: (hasEnded: boolean) => take(() => ({ livePreviewEnded: hasEnded })),
})
