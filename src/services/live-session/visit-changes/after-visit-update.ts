import { isAnswerLost } from '@/config/backend/failure-class'
import { queryClient } from '@/config/queries/query-client'
import { audioUploadQueue } from '@/services/audio-upload'
import {
  invalidatePatientDataForVisit,
  invalidateVisitAfterChange,
  isFirstRecordingStart,
  isOpenInLiveVisitStore,
  isPrerecordedVisit,
  isVisitAlreadyCompletedError,
  refreshVisitLists,
  showInWeeks,
  storeVisit,
  takePriorVisitState,
  trackSessionCompleted,
  trackSessionRecordingStarted,
  VISIT_STATUS,
  VISIT_STOP_REASON,
  visitKeys,
  type PriorVisitState,
  type VisitDetail,
  type VisitUpdateRequest,
} from '@/services/visits'
import type { Source } from '@desktop/analytics-source'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import {
  closeReplacedActiveVisit,
  forgetActiveVisit,
  recordingFactsOf,
  trackCompletedElsewhere,
} from './recording-reports'

/** Reports what an update did, and brings every copy of the visit in step. */
export function visitUpdated(visit: VisitDetail, update: VisitUpdateRequest, source: Source) {
  const prior = takePriorVisitState(update) ?? {}
  if (update.status === VISIT_STATUS.InProgress) recordingStarted(visit, prior, source)
  if (update.status === VISIT_STATUS.Completed) visitCompleted(visit, update, prior, source)
  storeVisit(visit)
  showInWeeks(visit)
  refreshVisitLists()
  if (update.patientId !== undefined) invalidatePatientDataForVisit(visit.id)
  if (update.status) void queryClient.invalidateQueries({ queryKey: visitKeys.detail(visit.id) })
}

function recordingStarted(visit: VisitDetail, { status }: PriorVisitState, source: Source) {
  if (status !== VISIT_STATUS.InProgress) closeReplacedActiveVisit(visit.id, source)
  if (!isFirstRecordingStart(status, visit)) return
  trackSessionRecordingStarted({ visit, source, isResume: status === VISIT_STATUS.Completed })
}

function visitCompleted(
  visit: VisitDetail,
  update: VisitUpdateRequest,
  prior: PriorVisitState,
  source: Source,
) {
  trackSessionCompleted({
    ...recordingFactsOf(visit.id),
    visit,
    source,
    reason: update.stopReason ?? VISIT_STOP_REASON.User,
    durationSeconds: update.duration ?? visit.duration,
    wasRecording: prior.wasRecording ?? visit.duration > 0,
  })
  forgetActiveVisit(visit.id)
  if (isPrerecordedVisit(visit)) audioUploadQueue.endRecording(visit.id)
}

/**
 * A visit that was completed elsewhere takes no more changes: what this page still records of it is closed by
 * `closeVisit`.
 */
export function visitUpdateFailed(
  error: Error,
  update: VisitUpdateRequest,
  source: Source,
  closeVisit: (visitId: number) => void,
) {
  takePriorVisitState(update)
  if (isAnswerLost(error)) invalidateVisitAfterChange(update.id)
  if (!isVisitAlreadyCompletedError(error)) return
  invalidateVisitAfterChange(update.id)
  if (audioUploadQueue.isRecording(update.id)) audioUploadQueue.endRecording(update.id)
  if (isOpenInLiveVisitStore(update.id, getLiveVisitState())) closeVisit(update.id)
  else trackCompletedElsewhere(update.id, source)
}
