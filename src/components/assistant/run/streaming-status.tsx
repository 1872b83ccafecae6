import { useState } from 'react'
import { ShimmerText } from '@/components/kit/status/shimmer-text'
import { t, type TextKey } from '@/i18n'
import type { Timeline } from '@/services/assistant'
import { streamingPhase } from './streaming-phase'
import { useElapsedMs } from './use-elapsed-ms'
import { SETTLE_MS, useSettledValue } from './use-settled-value'

export type AnswerMode = 'quick' | 'deep' | 'evidence'

const STILL_WORKING_AFTER_MS = 10_000

const THINKING: Record<AnswerMode, { atFirst: TextKey; later: TextKey }> = {
  quick: { atFirst: 'chat.status.thinking', later: 'chat.status.stillWorking' },
  deep: { atFirst: 'chat.status.thinkingDeep', later: 'chat.status.stillThinkingDeep' },
  evidence: { atFirst: 'chat.status.lookingForEvidence', later: 'chat.status.stillLookingForEvidence' },
}

export type StreamingStatusProps = {
  entries: Timeline
  /** The line above the answer already says that the assistant is working. */
  hasRunHeader?: boolean
  isStopping?: boolean
  mode?: AnswerMode
  /** When the message was sent, in milliseconds; without it the time counts from now. */
  waitingSince?: number | null
}

/** One line about what the assistant is doing right now. */
export function StreamingStatus({
  entries,
  hasRunHeader = false,
  isStopping = false,
  mode = 'quick',
  waitingSince,
}: StreamingStatusProps) {
  const [shownSince] = useState(() => Date.now())
  const phase = useSettledValue(streamingPhase(entries), SETTLE_MS)
  const waitedMs = useElapsedMs(waitingSince ?? shownSince, phase === 'thinking' && !isStopping) ?? 0

  const thinking = THINKING[mode]
  const texts = {
    thinking: waitedMs >= STILL_WORKING_AFTER_MS ? thinking.later : thinking.atFirst,
    working: 'chat.working',
    answering: 'chat.status.answering',
  } as const
  const text = t(isStopping ? 'chat.stopping' : texts[phase])
  const isSaidAbove = hasRunHeader && phase === 'working' && !isStopping
  return (
    <span role="status" aria-live="polite" className="min-w-0 truncate text-sm">
      {!isSaidAbove && (
        <span
          key={text}
          title={text}
          className="inline-block max-w-full animate-row-in truncate align-bottom"
        >
          {hasRunHeader ? (
            <span className="text-base-foreground-placeholder">{text}</span>
          ) : (
            <ShimmerText>{text}</ShimmerText>
          )}
        </span>
      )}
    </span>
  )
}
