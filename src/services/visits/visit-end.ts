import { addMinutes, addSeconds, differenceInSeconds } from 'date-fns'
import { DEFAULT_SESSION_DURATION } from './recording/session-length'
import type { Visit } from './visit'
import { isOverVisitStatus, isPlannedVisitStatus } from './visit-status'

type Plan = Pick<Visit, 'startDate' | 'endDate'>

/** For a visit that has not begun. */
export const plannedEndOf = ({ startDate, endDate }: Plan) =>
  endDate ?? addMinutes(startDate, DEFAULT_SESSION_DURATION).toISOString()

/** Until when a visit is planned, or was held. Null when that is open: it still goes on, or nothing was recorded. */
export function endOfVisit(visit: Plan & Pick<Visit, 'status' | 'duration'>): string | null {
  if (isPlannedVisitStatus(visit.status)) return plannedEndOf(visit)
  // The stored end is that of the last recording, and that one may have been added days later.
  const isKnown = isOverVisitStatus(visit.status) && visit.duration > 0
  return isKnown ? addSeconds(visit.startDate, visit.duration).toISOString() : null
}

/** Recorded seconds or, for a visit that has not begun, planned ones. */
export const lengthOfVisit = (visit: Plan & Pick<Visit, 'status' | 'duration'>) =>
  isPlannedVisitStatus(visit.status)
    ? differenceInSeconds(plannedEndOf(visit), visit.startDate)
    : visit.duration
