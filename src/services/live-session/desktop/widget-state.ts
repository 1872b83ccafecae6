import { formatPatientName } from '@/services/patients/records'
import { VISIT_STATUS, type ActiveVisit } from '@/services/visits/records'
import type { NotchState } from '@desktop/bridge-records'
import { effectiveVisitStatus, type LiveVisit } from '../live-visit/records'

/**
 * What the shell and its widget know of the session. Null while this page cannot tell: the backend has not answered
 * yet, or has not named the visit that was just started here.
 */
export function toWidgetState(
  active: ActiveVisit | null | undefined,
  live: Pick<LiveVisit, 'visitId' | 'visitStatus'>,
): NotchState | null {
  const isJustStarted = live.visitStatus === VISIT_STATUS.InProgress && live.visitId !== active?.id
  if (active === undefined || isJustStarted) return null
  if (active === null) return { mode: 'idle' }
  const { id: visitId, patient, patientId, prepNotes = null } = active
  const status = effectiveVisitStatus(live, active)
  if (status !== VISIT_STATUS.InProgress && status !== VISIT_STATUS.Paused) return { mode: 'idle' }
  return {
    mode: status === VISIT_STATUS.Paused ? 'paused' : 'active',
    visitId,
    patientId,
    patientName: formatPatientName(patient),
    isPatientDeleted: patientId !== null && patient === null,
    prepNotes,
  }
}
