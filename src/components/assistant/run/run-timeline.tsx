import { useState } from 'react'
import { Collapsible } from '@/components/kit/data/collapsible'
import { ShimmerText } from '@/components/kit/status/shimmer-text'
import { t } from '@/i18n'
import {
  closedEntries,
  firstNodeStart,
  hasRunHeader,
  isTimelineNode,
  type RunView,
} from '@/services/assistant'
import { formatDuration } from './format-duration'
import { PlanActions } from './plan-actions'
import { RunPlanCard } from './run-plan-card'
import { TimelineEntries } from './timeline-entries'
import { useElapsedMs } from './use-elapsed-ms'
import { useRunOpenState } from './use-run-open-state'

type RunTimelineProps = {
  run: RunView
  /** The run was stopped, failed or reached its limit. */
  isCutShort: boolean
}

/** Above an answer: for how long the assistant worked on it, and behind that its plan and steps. */
export function RunTimeline({ run, isCutShort }: RunTimelineProps) {
  const { entries, isLive, plan } = run
  const [isOpen, setOpen] = useRunOpenState(run)
  const closed = closedEntries(entries)

  if (!hasRunHeader(run)) return null
  return (
    <Collapsible.Root data-slot="run-timeline" className="min-w-0" open={isOpen} onOpenChange={setOpen}>
      <Collapsible.Trigger className="text-base-foreground-placeholder">
        <RunHeader run={run} />
      </Collapsible.Trigger>
      <Collapsible.Content className="pt-1">
        {plan && plan.todos.length > 0 ? (
          <RunPlanCard plan={plan} isLive={isLive} isCutShort={isCutShort}>
            {closed.length > 0 && <PlanActions entries={closed} isLive={isLive} />}
          </RunPlanCard>
        ) : (
          <TimelineEntries entries={closed} isLive={isLive} />
        )}
      </Collapsible.Content>
    </Collapsible.Root>
  )
}

function RunHeader({ run: { entries, isLive, stats } }: { run: RunView }) {
  const liveMs = useElapsedMs(firstNodeStart(entries), isLive)
  // What was last seen stays until the stored time comes.
  const [seenMs, setSeenMs] = useState(liveMs)
  if (liveMs !== null && liveMs !== seenMs) setSeenMs(liveMs)

  if (isLive) {
    return (
      <span className="truncate tabular-nums">
        <ShimmerText>{t('chat.working')}</ShimmerText>
        {liveMs !== null && ` ${formatDuration(liveMs)}`}
      </span>
    )
  }
  const workedMs = stats?.elapsedMs ?? seenMs
  const count = stats?.stepsCount ?? entries.filter(isTimelineNode).length
  return workedMs === null
    ? t('chat.timeline.stepsOnly', { count })
    : t('chat.timeline.worked', { duration: formatDuration(workedMs) })
}
