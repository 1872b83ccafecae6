import { knownText } from '@/services/autosave/records'
import { personalNotesToText } from '@/services/notes'
import { formatPatientName } from '@/services/patients/records'
import {
  isLivePreviewDurationOver,
  isLiveVisitStatus,
  isOverVisitStatus,
  isPrerecordedVisit,
  type VisitDetail,
} from '@/services/visits/records'
import type { EngineSnapshot } from './engine-snapshot'
import { withStored } from './other-window-steps'
import { hasUnsavedRecording, joinRecordings, storedRecording } from './recording'
import { displayStatusOfStored, hasUnsavedNotes, INITIAL_LIVE_VISIT_STATE, type LiveVisit } from './records'

type Held = Pick<LiveVisit, 'visitId' | 'visitStatus' | 'completionInProgress'>

/** Words and audio of a visit that is recorded, paused or being saved must not end up in another one. */
export const isHeldForAnotherVisit = (live: Held, visitId: number, isEngineActive: boolean) =>
  live.visitId !== null &&
  live.visitId !== visitId &&
  (isEngineActive || live.completionInProgress || isLiveVisitStatus(live.visitStatus))

/**
 * Takes a visit in. The one that is recorded right now keeps all that the page knows better than the backend; one
 * that this page only shows may have gone on in another window; a finished one may have been edited since and is
 * read anew.
 */
export function openVisit(
  live: LiveVisit,
  visit: VisitDetail,
  engine: EngineSnapshot,
  now: number,
): LiveVisit {
  if (isHeldForAnotherVisit(live, visit.id, engine.isActive)) return live
  const isSameVisit = live.visitId === visit.id
  const isKnown = isSameVisit && (live.completionInProgress || !isOverVisitStatus(live.visitStatus))
  const isStartedBeforeKnown = live.visitId === null
  const isOnlyShown = isKnown && !engine.isActive && !hasUnsavedRecording(live)
  return {
    ...(isSameVisit || isStartedBeforeKnown ? live : INITIAL_LIVE_VISIT_STATE),
    ...(isKnown ? {} : contentOf(visit, isStartedBeforeKnown ? live : INITIAL_LIVE_VISIT_STATE)),
    ...(isOnlyShown ? newerStored(live, visit, now) : {}),
    ...(isKnown || engine.isActive ? {} : { recordingStats: null }),
    ...(engine.isActive ? {} : { visitStatus: displayStatusOfStored(visit), recordingStartedAt: null }),
    visitId: visit.id,
    patientName: formatPatientName(visit.patient),
    visitConfig: {
      visitType: visit.visitType,
      participantMode: visit.participantMode,
      noteTemplateId: visit.noteTemplateId,
      noteTemplateName: visit.noteTemplate?.name ?? '',
    },
    livePreviewEnded: engine.isActive
      ? engine.isRecordingWithoutPreview
      : isPrerecordedVisit(visit) && isLivePreviewDurationOver(visit.duration),
  }
}

/** Nothing when the copy is older than what this page has saved itself. */
function newerStored(live: LiveVisit, visit: VisitDetail, now: number): Partial<LiveVisit> {
  const newer = withStored(live, visit, now)
  return newer.transcript === newer.saved.transcript ? newer : {}
}

/** What happened before the visit was known follows what is stored. */
function contentOf(visit: VisitDetail, early: LiveVisit): Partial<LiveVisit> {
  const stored = storedRecording(visit)
  const { joined, saved } = joinRecordings(stored, { ...early, duration: stored.duration })
  const personalNotes = personalNotesToText(visit.personalNotes ?? '')
  // Another window may have typed them for the visit that is being recorded.
  const hasEarlyNotes = hasUnsavedNotes(early) && isLiveVisitStatus(visit.status)
  return {
    ...joined,
    personalNotes: hasEarlyNotes ? early.personalNotes : personalNotes,
    knownNotes: knownText(personalNotes),
    saved: { ...saved, updatedAt: visit.updatedAt },
    reportedInterruptions: [],
  }
}
