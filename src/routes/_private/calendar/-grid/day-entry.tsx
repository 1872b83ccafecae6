import { formatTime12h } from '@/components/visit/time-range'
import { CalendarClusterPopover } from '../-popovers/calendar-cluster-popover'
import { CalendarEventPopover } from '../-popovers/calendar-event-popover'
import { VisitPopover } from '../-popovers/visit-popover'
import { startOf, type CalendarEntry } from './calendar-entries'
import { formatMinute } from './day-minutes'
import { sourceOf, sourcesOf, titleOf, titleOfCluster } from './describe-member'
import { EntryBlock } from './entry-block'

/** A block in its place in the day column, with what it opens. */
export const DayEntry = ({ entry }: { entry: CalendarEntry }) => (
  <div
    className="pointer-events-auto absolute px-px transition-[left,width]"
    style={{
      top: `${entry.topPercent}%`,
      height: `${entry.heightPercent}%`,
      left: `${entry.leftPercent}%`,
      width: `${entry.widthPercent}%`,
    }}
  >
    <BlockWithPopover entry={entry} />
  </div>
)

function BlockWithPopover({ entry }: { entry: CalendarEntry }) {
  const { startMinutes, endMinutes } = entry
  const minutes = endMinutes - startMinutes
  if (entry.kind === 'cluster') {
    return (
      <CalendarClusterPopover members={entry.members}>
        <EntryBlock
          isCluster
          minutes={minutes}
          sources={sourcesOf(entry.members)}
          title={titleOfCluster(entry.members)}
          time={`${formatMinute(startMinutes)} – ${formatMinute(endMinutes)}`}
        />
      </CalendarClusterPopover>
    )
  }
  const block = (
    <EntryBlock
      minutes={minutes}
      sources={[sourceOf(entry)]}
      title={titleOf(entry)}
      time={formatTime12h(startOf(entry))}
    />
  )
  return entry.kind === 'visit' ? (
    <VisitPopover visit={entry.visit}>{block}</VisitPopover>
  ) : (
    <CalendarEventPopover event={entry.event}>{block}</CalendarEventPopover>
  )
}
