import { memo, useDeferredValue, useRef } from 'react'
import { cn } from 'tailwind-variants'
import { LineBlock, LINES_PER_BLOCK } from '@/components/kit/data/line-block'
import { TranscriptLine } from '@/components/kit/data/transcript-line'
import { TRANSCRIPTION_PIPELINE, type VisitDetail } from '@/services/visits'
import { speakerName } from './speaker-name'
import { MATCH_LOOKS, useMatchHighlights } from './use-match-highlights'
import type { TranscriptSearch } from './use-transcript-search'

type Spoken = Pick<VisitDetail, 'transcription' | 'transcriptionPipeline' | 'speakers' | 'recordedBy'>

/** A search marks words in the text that stands there already: it draws no line anew. */
export function TranscriptEntries({ visit, search }: { visit: VisitDetail; search: TranscriptSearch }) {
  const { transcription, transcriptionPipeline, speakers, recordedBy } = visit
  const list = useRef<HTMLDivElement>(null)
  useMatchHighlights(list, search)
  return (
    <div ref={list} className={cn('grid gap-4', MATCH_LOOKS)}>
      <EntryBlocks {...{ transcription, transcriptionPipeline, speakers, recordedBy }} />
    </div>
  )
}

const EntryBlocks = memo(function EntryBlocks(spoken: Spoken) {
  const { transcription } = spoken
  const blockCount = Math.ceil(transcription.length / LINES_PER_BLOCK)
  // The beginning is there at once, the rest as soon as there is time.
  const shownBlocks = useDeferredValue(blockCount, 1)
  return Array.from({ length: shownBlocks }, (_, block) => (
    <LineBlock key={block} className="gap-4 [contain-intrinsic-height:auto_120rem]">
      <Entries
        {...spoken}
        transcription={transcription.slice(block * LINES_PER_BLOCK, (block + 1) * LINES_PER_BLOCK)}
      />
    </LineBlock>
  ))
})

function Entries({ transcription, transcriptionPipeline, ...people }: Spoken) {
  // Live recognition does not tell voices apart reliably.
  const showsSpeakers = transcriptionPipeline !== TRANSCRIPTION_PIPELINE.Realtime
  return transcription.map(({ speaker, text }, index) => (
    <TranscriptLine key={index} speaker={showsSpeakers ? speakerName(people, speaker) : undefined}>
      {text}
    </TranscriptLine>
  ))
}
