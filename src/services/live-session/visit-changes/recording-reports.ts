import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { queryClient } from '@/config/queries/query-client'
import {
  isLiveVisitStatus,
  SESSION_COMPLETION_REASON,
  visitQueries,
  type InterruptionReason,
} from '@/services/visits'
import type { Source } from '@desktop/analytics-source'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { liveDurationSeconds } from '../live-visit/records'
import { forgetActiveVisit } from './completed-visit'
import {
  sessionFacts,
  trackRecordingStopped,
  trackSessionCompleted,
  type ReportedVisit,
} from './recording-events'

// Usage events about the visit that this page records.

/** What only the page that recorded a visit knows of it. */
export function recordingFactsOf(visitId: number) {
  const live = getLiveVisitState()
  if (live.visitId !== visitId) return {}
  return { stats: live.recordingStats, endedCall: live.endedCall }
}

const trackAction =
  (event: typeof ANALYTICS_EVENT.SESSION_PAUSED | typeof ANALYTICS_EVENT.SESSION_RESUMED) =>
  (source: Source, visit: ReportedVisit) =>
    track(event, sessionFacts(visit, source))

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
