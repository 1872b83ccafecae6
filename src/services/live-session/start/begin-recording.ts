import { releasePatientCapture } from '@/services/patient-audio'
import { formatPatientName } from '@/services/patients'
import { transcriptionEngine } from '@/services/transcription'
import { VISIT_STATUS, type VisitDetail, type VisitUpdateRequest } from '@/services/visits'
import type { Source } from '../../../../desktop/shared/analytics-source'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { isAnotherVisitHeld } from '../live-visit/recording-guards'
import { hasUnsavedNotes } from '../live-visit/records'
import { startTranscription } from './start-transcription'

/** What another visit still holds is saved by ending it, never dropped by a start. */
class AnotherSessionActiveError extends Error {
  override name = 'AnotherSessionActiveError'
}

export function assertNoOtherSession(visitId: number) {
  if (isAnotherVisitHeld(visitId)) throw new AnotherSessionActiveError('Another visit is being recorded')
}

interface NewRecording {
  visitId: number
  analyticsSource?: Source
  updateVisit: (update: VisitUpdateRequest) => Promise<VisitDetail>
}

/**
 * The part that all starts share: whatever the engine did before ends, the backend hears of the recording, the page
 * takes the visit in, and the engine starts. Rejects when the backend refuses.
 */
export async function beginRecording({ visitId, analyticsSource, updateVisit }: NewRecording) {
  assertNoOtherSession(visitId)
  await transcriptionEngine.stop({ dropBacklog: true })
  const visit = await updateVisit({
    id: visitId,
    status: VISIT_STATUS.InProgress,
    recordsAudio: true,
    personalNotes: notesTypedBefore(visitId),
    analyticsSource,
  }).catch((error: unknown) => {
    releasePatientCapture(visitId)
    throw error
  })
  const { resetVisit, hydrateFromVisit, startVisit } = getLiveVisitState()
  resetVisit()
  hydrateFromVisit(visit)
  startVisit()
  startTranscription(visitId, visit.visitType, {
    patientName: formatPatientName(visit.patient),
    transcriptionPipeline: visit.transcriptionPipeline,
  })
}

/** The desktop application's widget takes notes before the session starts, too. */
function notesTypedBefore(visitId: number) {
  const live = getLiveVisitState()
  return live.visitId === visitId && hasUnsavedNotes(live) ? live.personalNotes : undefined
}
