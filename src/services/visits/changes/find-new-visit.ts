import { differenceInSeconds } from 'date-fns'
import { userOfPage } from '@/services/auth'
import { fetchVisit, fetchVisits } from '../api'
import { isUploadedVisit } from '../recording/transcription-progress'
import type { NewVisitInput } from '../requests'
import type { Visit } from '../visit'
import type { VisitDetail } from '../visit-detail'
import { VISIT_STATUS } from '../visit-status'

/**
 * The visit that was made although the answer was lost. Nothing in a request names it for certain, and what is recorded
 * next goes into whatever is found. So it says all that was asked for and holds nothing yet. Of two such visits it is
 * neither.
 */
export async function findNewVisit(asked: NewVisitInput): Promise<VisitDetail | null> {
  const { startDate } = asked
  const filter = { startDate, endDate: startDate, status: VISIT_STATUS.Pending }
  const { data: visits } = await fetchVisits({ filter })
  const alike = visits.filter((visit) => saysWhatWasAsked(visit, asked))
  const details = await Promise.all(alike.map(({ id }) => fetchVisit(id)))
  const isFromEvent = asked.externalEventId !== undefined
  const [made, another] = details.filter(
    (visit) => holdsNothing(visit) && visit.isLinkedToCalendarEvent === isFromEvent,
  )
  return another ? null : (made ?? null)
}

const saysWhatWasAsked = (visit: Visit, asked: NewVisitInput) =>
  String(visit.userId) === userOfPage() &&
  isSameTime(visit.startDate, asked.startDate) &&
  (asked.endDate === undefined || isSameTime(visit.endDate, asked.endDate)) &&
  visit.patientId === asked.patientId &&
  visit.visitType === asked.visitType &&
  // An event without a title may give its visit another one.
  (visit.name === asked.name || (asked.name === null && asked.externalEventId !== undefined))

/** A recorded file ends in the middle of a second, which the backend need not keep. */
const isSameTime = (time: string | null, other: string) =>
  time !== null && differenceInSeconds(time, other) === 0

const holdsNothing = (visit: VisitDetail) =>
  !isUploadedVisit(visit) && !visit.prepNotes && !visit.personalNotes
