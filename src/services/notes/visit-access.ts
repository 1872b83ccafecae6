import { canEditVisitDetails, canRecordVisit, ownsRecord, useUserRole, type Viewer } from '@/services/teams'
import type { Visit } from '@/services/visits'

/** What the signed-in user may do with a visit's record. */
export interface VisitAccess {
  actor: Viewer
  canEditDetails: boolean
  /** Theirs is the record, also in a role that no longer records. */
  isRecorder: boolean
  canRecord: boolean
  /** Null when unknown. */
  recorderName: string | null
}

export function useVisitAccess(visit: Pick<Visit, 'userId' | 'recordedBy'>): VisitAccess {
  const actor = useUserRole()
  return {
    actor,
    canEditDetails: canEditVisitDetails(actor, visit),
    isRecorder: ownsRecord(actor, visit),
    canRecord: canRecordVisit(actor, visit),
    recorderName: visit.recordedBy?.name ?? null,
  }
}
