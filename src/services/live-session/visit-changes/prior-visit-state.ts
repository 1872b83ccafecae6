import { queryClient } from '@/config/queries/query-client'
import {
  isLiveVisitStatus,
  isOverVisitStatus,
  isRunningVisitStatus,
  visitQueries,
  type VisitDetail,
  type VisitStatus,
  type VisitUpdate,
} from '@/services/visits'
import type { LiveVisit } from '../live-visit/records'

// What a usage report says about an update depends on the visit as it was before. The answer no longer tells,
// so the state is kept for each update while it is on its way.

export interface PriorVisitState {
  status?: VisitStatus
  /** When it was planned: the first start moves a visit to now. */
  startDate?: string
  /** Undefined when nobody knew. */
  wasRecording?: boolean
}

const priorVisitStates = new WeakMap<VisitUpdate, PriorVisitState>()

export function rememberPriorVisitState(update: VisitUpdate, live: LiveVisit) {
  const visit = queryClient.getQueryData(visitQueries.detail(update.id).queryKey)
  const cached = visit?.status
  const held = live.visitId === update.id ? live : undefined
  if (isOverVisitStatus(update.status)) {
    priorVisitStates.set(update, { status: cached, wasRecording: wasRecording(cached, held) })
  }
  if (isRunningVisitStatus(update.status)) {
    priorVisitStates.set(update, { status: cached ?? held?.visitStatus, startDate: visit?.startDate })
  }
}

function wasRecording(cached: VisitStatus | undefined, held: LiveVisit | undefined) {
  if (held && (isLiveVisitStatus(held.visitStatus) || held.recordingStartedAt !== null)) return true
  return cached && isLiveVisitStatus(cached)
}

/** Gives the kept state once. */
export function takePriorVisitState(update: VisitUpdate) {
  const state = priorVisitStates.get(update)
  priorVisitStates.delete(update)
  return state
}

export const isFirstRecordingStart = (
  priorStatus: VisitStatus | undefined,
  visit: Pick<VisitDetail, 'duration'>,
) => (priorStatus ? !isLiveVisitStatus(priorStatus) : visit.duration === 0)
