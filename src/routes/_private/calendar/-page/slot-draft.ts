import { differenceInMinutes, format } from 'date-fns'
import type { CalendarSlot } from '@/components/schedule/slot'
import { toIsoDate } from '@/i18n/dates'
import { DEFAULT_SESSION_DURATION, endOfVisit, type Visit } from '@/services/visits/records'

/** The session that is being scheduled or moved on the calendar. */
export type SlotDraft = {
  slot: CalendarSlot
  title: string
  patientId: number | null
  /** Null for a new session. */
  editingVisit: Visit | null
}

const timeOfDay = (date: Date | string) => format(date, 'HH:mm')

/** The title of a new session, and its patient, stay when it goes to another slot. */
export const withPickedSlot = (draft: SlotDraft | null, slot: CalendarSlot): SlotDraft =>
  draft && !draft.editingVisit ? { ...draft, slot } : { slot, title: '', patientId: null, editingVisit: null }

export const newDraftAt = (now: Date, draft: SlotDraft | null, patientId: number | null): SlotDraft => ({
  slot: { date: toIsoDate(now), time: timeOfDay(now), duration: DEFAULT_SESSION_DURATION },
  title: draft && !draft.editingVisit ? draft.title : '',
  patientId,
  editingVisit: null,
})

function lengthOf(visit: Visit) {
  const end = endOfVisit(visit)
  return end ? differenceInMinutes(end, visit.startDate) : DEFAULT_SESSION_DURATION
}

export const draftOfVisit = (visit: Visit): SlotDraft => ({
  slot: {
    date: toIsoDate(new Date(visit.startDate)),
    time: timeOfDay(visit.startDate),
    duration: lengthOf(visit),
  },
  title: visit.name ?? '',
  patientId: visit.patientId,
  editingVisit: visit,
})
