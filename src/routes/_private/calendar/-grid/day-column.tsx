import { longEventsOn, timedEventsOn, type CalendarEvent } from '@/services/google-calendar'
import { toIsoDate } from '@/i18n/dates'
import { visitsOn, type Visit } from '@/services/visits'
import {
  calendarEntryKey,
  layoutLongEvents,
  layoutOverlappingEntries,
  type CalendarMember,
} from './calendar-entries'
import { CurrentTimeLine } from './current-time-line'
import { DayEntry } from './day-entry'
import { timeToMinutes } from './day-minutes'
import { DraftBlock } from './draft-block'
import { LongEvents } from './long-events'
import { SlotLayer } from './slot-layer'
import type { SlotSelection } from './slot-selection'

type DayColumnProps = {
  day: Date
  isToday: boolean
  /** Nothing can be scheduled on it any more. */
  isOver: boolean
  visits: readonly Visit[]
  events: readonly CalendarEvent[]
  selection: SlotSelection
}

export function DayColumn({ day, isToday, isOver, visits, events, selection }: DayColumnProps) {
  const date = toIsoDate(day)
  const slot = selection.slot?.date === date ? selection.slot : null
  return (
    <>
      {isOver || !selection.onPick ? (
        <div data-calendar-slot-layer className="absolute inset-0" />
      ) : (
        <SlotLayer date={date} pickedMinute={slot && timeToMinutes(slot.time)} onPick={selection.onPick} />
      )}
      <DayEntries day={day} visits={visits} events={events} editingVisitId={selection.editingVisitId} />
      {slot && <DraftBlock ref={selection.slotRef} slot={slot} title={selection.title} />}
      {isToday && <CurrentTimeLine />}
    </>
  )
}

type DayEntriesProps = Pick<DayColumnProps, 'day' | 'visits' | 'events'> &
  Pick<SlotSelection, 'editingVisitId'>

function DayEntries({ day, visits, events, editingVisitId }: DayEntriesProps) {
  const members: CalendarMember[] = [
    ...visitsOn(visits, day)
      .filter(({ id }) => id !== editingVisitId)
      .map((visit) => ({ kind: 'visit' as const, visit })),
    ...timedEventsOn(events, day).map((event) => ({ kind: 'event' as const, event })),
  ]
  return (
    <LongEvents {...layoutLongEvents(longEventsOn(events, day), day)}>
      {layoutOverlappingEntries(members).map((entry) => (
        <DayEntry key={calendarEntryKey(entry)} entry={entry} />
      ))}
    </LongEvents>
  )
}
