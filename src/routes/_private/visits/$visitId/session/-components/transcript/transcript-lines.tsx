import { memo } from 'react'
import { TranscriptLine } from '@/components/kit/transcript-line'
import {
  useLiveTranscript,
  useLiveVisitStore,
  usePartialTurn,
  type LiveTranscriptLine,
} from '@/services/live-session'

/** A visit can have thousands of lines: only the one that changed is drawn again, only those in view are laid out. */
const MemoizedTranscriptEntry = memo(function TranscriptEntry({
  entry,
  isActive,
}: {
  entry: LiveTranscriptLine
  isActive: boolean
}) {
  return (
    <TranscriptLine
      showSpeaker={false}
      isActive={isActive}
      className="[contain-intrinsic-height:auto_1.5rem] [content-visibility:auto]"
    >
      {entry.text}
    </TranscriptLine>
  )
})

/** Everything said so far; the caret stands where words appear next. */
export function TranscriptLines({ isRecording }: { isRecording: boolean }) {
  const transcript = useLiveTranscript()
  const isBetweenTurns = useLiveVisitStore((live) => live.partialTurn === null)
  const activeIndex = isRecording && isBetweenTurns ? transcript.length - 1 : -1
  return (
    <>
      {transcript.map((entry, index) => (
        <MemoizedTranscriptEntry
          key={`${entry.timestamp}-${index}`}
          entry={entry}
          isActive={index === activeIndex}
        />
      ))}
      <LivePartialTurnLine isRecording={isRecording} />
    </>
  )
}

/** Words that were on screen stay there through a pause. */
function LivePartialTurnLine({ isRecording }: { isRecording: boolean }) {
  const partialTurn = usePartialTurn()
  if (!partialTurn) return null
  return (
    <TranscriptLine isActive={isRecording} showSpeaker={false}>
      {partialTurn.text}
    </TranscriptLine>
  )
}
