import { cn } from 'tailwind-variants'
import type { Timeline } from '@/services/assistant'
import { groupTimeline } from './group-timeline'
import { StepGroup } from './step-group'

type TimelineEntriesProps = { entries: Timeline; isLive: boolean }

/** What the assistant did and said on the way. */
export const TimelineEntries = ({ entries, isLive }: TimelineEntriesProps) => (
  <ul className="grid min-w-0 border-l border-base-border pl-3">
    {groupTimeline(entries).map((item) => (
      <li key={item.key} className={cn('min-w-0', isLive && 'animate-row-in')}>
        {item.type === 'steps' ? (
          <StepGroup nodes={item.nodes} isLive={isLive} />
        ) : (
          <p title={item.line} className="truncate py-1.5 text-sm text-base-foreground-placeholder italic">
            {item.line}
          </p>
        )}
      </li>
    ))}
  </ul>
)
