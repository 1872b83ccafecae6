import type { TextKey } from '@/i18n'
import { isStartable } from '@/services/appointments/records'
import { VISIT_STATUS, type Visit } from '@/services/visits/records'

export type RowAction = 'openNote' | 'resumeSession' | 'goToSession' | 'start' | 'openSession'

export const ROW_ACTION_LABEL: Record<RowAction, TextKey> = {
  openNote: 'visits.actions.openNote',
  resumeSession: 'visits.actions.resumeSession',
  goToSession: 'visits.actions.goToSession',
  start: 'visits.startVisit',
  openSession: 'visits.actions.openSession',
}

/** The one thing to do with a visit as it stands. Only who records a visit can go on with it. */
export function rowActionOf(
  { status, startDate }: Pick<Visit, 'status' | 'startDate'>,
  isRecorder: boolean,
  now: Date,
): RowAction {
  if (status === VISIT_STATUS.Completed) return 'openNote'
  if (!isRecorder) return 'openSession'
  if (status === VISIT_STATUS.Paused) return 'resumeSession'
  if (status === VISIT_STATUS.InProgress) return 'goToSession'
  return isStartable(startDate, now) ? 'start' : 'openSession'
}
