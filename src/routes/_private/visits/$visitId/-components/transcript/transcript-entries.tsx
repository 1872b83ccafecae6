import { memo, useEffect, useRef } from 'react'
import { cn } from 'tailwind-variants'
import { TranscriptLine } from '@/components/kit/data/transcript-line'
import { TRANSCRIPTION_PIPELINE, type VisitDetail } from '@/services/visits'
import { speakerName } from './speaker-name'
import type { TextSegment } from './transcript-search'
import type { TranscriptSearch } from './use-transcript-search'

type TranscriptEntriesProps = { visit: VisitDetail; search: TranscriptSearch }

export function TranscriptEntries({ visit, search }: TranscriptEntriesProps) {
  const { segmentsByEntry, activeMatch } = search
  // Live recognition does not tell voices apart reliably.
  const showsSpeakers = visit.transcriptionPipeline !== TRANSCRIPTION_PIPELINE.Realtime
  return (
    <div className="grid gap-4">
      {visit.transcription.map(({ speaker, text }, index) => {
        const segments = segmentsByEntry[index]
        const isActiveHere = segments?.some(({ matchIndex }) => matchIndex === activeMatch)
        return (
          <Entry
            key={index}
            speaker={showsSpeakers ? speakerName(visit, speaker) : undefined}
            text={text}
            segments={segments}
            activeMatch={isActiveHere ? activeMatch : null}
          />
        )
      })}
    </div>
  )
}

type EntryProps = {
  speaker: string | undefined
  text: string
  segments: readonly TextSegment[] | undefined
  activeMatch: number | null
}

/** A long session has thousands of these; going from match to match draws two of them. */
const Entry = memo(function Entry({ speaker, text, segments, activeMatch }: EntryProps) {
  return (
    <TranscriptLine speaker={speaker}>
      {segments
        ? segments.map((segment, index) =>
            segment.matchIndex === null ? (
              segment.text
            ) : (
              <Match key={index} isActive={segment.matchIndex === activeMatch}>
                {segment.text}
              </Match>
            ),
          )
        : text}
    </TranscriptLine>
  )
})

function Match({ isActive, children }: { isActive: boolean; children: string }) {
  const mark = useRef<HTMLElement>(null)
  useEffect(() => {
    if (isActive) mark.current?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  }, [isActive])
  return (
    <mark
      ref={mark}
      aria-current={isActive || undefined}
      className={cn(
        'rounded-xs py-0.5',
        isActive
          ? 'bg-warning-background text-warning-foreground'
          : 'bg-warning-background-subtle text-warning-foreground-subtle',
      )}
    >
      {children}
    </mark>
  )
}
