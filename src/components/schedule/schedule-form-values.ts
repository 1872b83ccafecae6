import { toVisitDateRange } from '@/i18n/dates'
import type { ScheduleVisitForm } from '@/services/visits'
import {
  isScheduledVisit,
  PARTICIPANT_MODE,
  type NewVisitInput,
  type Visit,
  type VisitChanges,
} from '@/services/visits/records'
import { isSameSlot, type CalendarSlot } from './slot'

/** The session that a form changes, as it was when the form opened. */
type EditedVisit = Pick<Visit, 'name' | 'participantMode' | 'status' | 'transcriptionPipeline' | 'visitType'>

/** What has begun stays at its time. */
export const canReschedule = (visit: Pick<Visit, 'status' | 'transcriptionPipeline'> | null) =>
  !visit || isScheduledVisit(visit)

export const getScheduleFormValues = (
  { date, time, duration }: CalendarSlot,
  patientId: number | null,
  visit: EditedVisit | null,
): ScheduleVisitForm => ({
  date,
  time,
  duration,
  patientId,
  name: visit?.name ?? '',
  participantMode: visit?.participantMode ?? PARTICIPANT_MODE.Individual,
  visitType: visit?.visitType ?? null,
})

const titleOf = ({ name }: ScheduleVisitForm) => name.trim() || null
const datesOf = ({ date, time, duration }: CalendarSlot) => toVisitDateRange(date, time, duration)

export const toNewVisit = (values: ScheduleVisitForm): NewVisitInput => ({
  ...datesOf(values),
  name: titleOf(values),
  participantMode: values.participantMode,
  patientId: values.patientId,
  rememberDuration: false,
  visitType: values.visitType,
})

/** Only what was changed in the form: the rest may have changed elsewhere meanwhile. */
export function toVisitChanges(opened: ScheduleVisitForm, values: ScheduleVisitForm): VisitChanges {
  const changes: VisitChanges = isSameSlot(opened, values) ? {} : datesOf(values)
  if (titleOf(values) !== titleOf(opened)) changes.name = titleOf(values)
  if (values.patientId !== opened.patientId) changes.patientId = values.patientId
  if (values.visitType !== opened.visitType) changes.visitType = values.visitType
  return changes
}
