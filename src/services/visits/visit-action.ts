import { isUploadedVisit } from './recording/transcription-progress'
import { VISIT_STATUS, type Visit } from './visit'

type Status = Pick<Visit, 'status' | 'transcriptionPipeline'>

/** Planned and not begun. An uploaded recording is none, also while it is on its way or when its upload has stopped. */
export const isScheduledVisit = (visit: Status) =>
  visit.status === VISIT_STATUS.Pending && !isUploadedVisit(visit)

/** There is nothing to record any more: the visit opens on its record, any other on its session. */
export const hasRecord = (visit: Status) => visit.status === VISIT_STATUS.Completed || isUploadedVisit(visit)

const START_OFFER_MINUTES = 1

/** A session can be started from the last two minutes before its time on, and whenever that has passed. */
export const isStartable = (startDate: string, now: Date) =>
  Math.trunc((Date.parse(startDate) - now.getTime()) / 60_000) <= START_OFFER_MINUTES

export type VisitAction = 'openNote' | 'resumeSession' | 'goToSession' | 'start' | 'openSession'

/** The one thing to do with a visit as it stands. Only who records a visit can go on with it. */
export function visitActionOf(
  visit: Status & Pick<Visit, 'startDate'>,
  isRecorder: boolean,
  now: Date,
): VisitAction {
  if (visit.status === VISIT_STATUS.Completed) return 'openNote'
  if (!isRecorder || hasRecord(visit)) return 'openSession'
  if (visit.status === VISIT_STATUS.Paused) return 'resumeSession'
  if (visit.status === VISIT_STATUS.InProgress) return 'goToSession'
  return isStartable(visit.startDate, now) ? 'start' : 'openSession'
}
