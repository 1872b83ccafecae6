import { formatTime12h } from '@/components/visit/time-range'
import { CalendarClusterPopover } from '../-popovers/calendar-cluster-popover'
import { CalendarEventPopover } from '../-popovers/calendar-event-popover'
import type { LayerButton } from '../-popovers/use-layer'
import { VisitPopover } from '../-popovers/visit-popover'
import { startOf, type CalendarEntry } from './calendar-entries'
import { formatMinute } from './day-minutes'
import { sourceOf, sourcesOf, titleOf, titleOfCluster } from './describe-member'
import { EntryBlock } from './entry-block'

/** A block in its place in the day column, with what it opens. */
export function DayEntry({ entry }: { entry: CalendarEntry }) {
  if (entry.kind === 'cluster') {
    return (
      <CalendarClusterPopover members={entry.members}>
        {(button) => (
          <EntryBlock
            entry={entry}
            sources={sourcesOf(entry.members)}
            title={titleOfCluster(entry.members)}
            time={`${formatMinute(entry.startMinutes)} – ${formatMinute(entry.endMinutes)}`}
            {...button}
          />
        )}
      </CalendarClusterPopover>
    )
  }
  const block = (button: LayerButton) => (
    <EntryBlock
      entry={entry}
      sources={[sourceOf(entry)]}
      title={titleOf(entry)}
      time={formatTime12h(startOf(entry))}
      {...button}
    />
  )
  return entry.kind === 'visit' ? (
    <VisitPopover visit={entry.visit}>{block}</VisitPopover>
  ) : (
    <CalendarEventPopover event={entry.event}>{block}</CalendarEventPopover>
  )
}
