import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { queryClient } from '@/config/queries/query-client'
import {
  isLiveVisitStatus,
  SESSION_COMPLETION_REASON,
  trackRecordingStopped,
  trackSessionCompleted,
  visitQueries,
  type InterruptionReason,
  VISIT_STATUS,
  type Visit,
  type VisitDetail,
} from '@/services/visits'
import type { Source } from '@desktop/analytics-source'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { liveDurationSeconds } from '../live-visit/records'

// Usage events about the visit that this page records.

/** What only the page that recorded a visit knows of it. */
export function recordingFactsOf(visitId: number) {
  const live = getLiveVisitState()
  if (live.visitId !== visitId) return {}
  return { stats: live.recordingStats, endedCall: live.endedCall }
}

type ReportedVisit = Pick<Visit, 'id' | 'visitType' | 'participantMode'>

const trackAction =
  (event: typeof ANALYTICS_EVENT.SESSION_PAUSED | typeof ANALYTICS_EVENT.SESSION_RESUMED) =>
  (source: Source, { id, visitType, participantMode }: ReportedVisit) =>
    track(event, { visit_id: id, session_type: visitType, participant_mode: participantMode, source })

export const trackSessionPaused = trackAction(ANALYTICS_EVENT.SESSION_PAUSED)
export const trackSessionResumed = trackAction(ANALYTICS_EVENT.SESSION_RESUMED)

/** Each reason is reported once between a start or resume and the next. */
export function trackRecordingInterrupted(reason: InterruptionReason, source: Source) {
  const live = getLiveVisitState()
  if (live.visitId === null || !live.claimInterruptionReport(reason)) return
  track(ANALYTICS_EVENT.SESSION_RECORDING_INTERRUPTED, {
    visit_id: live.visitId,
    session_type: live.visitConfig.visitType,
    participant_mode: live.visitConfig.participantMode,
    source,
    reason,
    seconds_into_recording: liveDurationSeconds(live),
  })
}

/** Another window or device completed the visit that this page records. */
export function trackCompletedElsewhere(visitId: number, source: Source) {
  const live = getLiveVisitState()
  if (live.visitId !== visitId || !isLiveVisitStatus(live.visitStatus)) return
  trackRecordingStopped({
    ...recordingFactsOf(visitId),
    visit: { id: visitId, ...live.visitConfig },
    source,
    reason: SESSION_COMPLETION_REASON.CompletedElsewhere,
    durationSeconds: liveDurationSeconds(live),
  })
}

/** The backend ends the session that was active when another visit starts. */
export function closeReplacedActiveVisit(newVisitId: number, source: Source) {
  const active = queryClient.getQueryData(visitQueries.active.queryKey)
  if (!active || active.id === newVisitId || !isLiveVisitStatus(active.status)) return
  const live = getLiveVisitState()
  trackSessionCompleted({
    ...recordingFactsOf(active.id),
    visit: active,
    source,
    reason: SESSION_COMPLETION_REASON.Replaced,
    durationSeconds: live.visitId === active.id ? liveDurationSeconds(live) : active.duration,
    wasRecording: true,
  })
  forgetActiveVisit(active.id)
}

/** A copy from before would open the session once more. */
export function showAsCompleted(visitId: number, known: Partial<VisitDetail> = {}) {
  queryClient.setQueryData(
    visitQueries.detail(visitId).queryKey,
    (visit) => visit && { ...visit, ...known, status: VISIT_STATUS.Completed },
  )
  forgetActiveVisit(visitId)
}

/** Screens must not offer to go back to a session that is over. */
export const forgetActiveVisit = (visitId: number) =>
  queryClient.setQueryData(visitQueries.active.queryKey, (active) => (active?.id === visitId ? null : active))
