import { useNavigate, type UseNavigateResult } from '@tanstack/react-router'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { useAnalyticsSource } from '@/services/analytics'
import { audioUploadQueue } from '@/services/audio-upload'
import { transcriptionEngine } from '@/services/transcription'
import { invalidateVisitAfterChange } from '@/services/visits'
import type { Source } from '@desktop/analytics-source'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { checkWordsOfEndedVisit, keepOwedAudioForLater } from '../saving/left-page/unsaved-recording'
import { showAsCompleted } from '../visit-changes/completed-visit'
import { trackCompletedElsewhere } from '../visit-changes/recording-reports'

/** Lets go of a session that another window or device has ended. What only this page has heard gets its words first. */
export async function letGoOfEndedVisit(visitId: number) {
  const { beginCompletion, endVisit } = getLiveVisitState()
  const isUploaded = audioUploadQueue.isRecording(visitId)
  beginCompletion()
  showAsCompleted(visitId)
  if (isUploaded) audioUploadQueue.endRecording(visitId)
  await transcriptionEngine.stop({ dropBacklog: isUploaded })
  if (getLiveVisitState().visitId !== visitId) return
  if (!isUploaded) checkWordsOfEndedVisit(visitId)
  keepOwedAudioForLater(visitId, transcriptionEngine.owedAudio())
  void transcriptionEngine.stop({ dropBacklog: true })
  endVisit()
  invalidateVisitAfterChange(visitId)
}

/** The same for a session that still records here: its clinician is told, and sees the record. */
export function autoEndVisit(visitId: number, source: Source, navigate: UseNavigateResult<string>) {
  trackCompletedElsewhere(visitId, source)
  void letGoOfEndedVisit(visitId)
  toast.info(t('visits.autoEnded'))
  // The session's page sends everybody here: a press on "Back" would do nothing.
  const replace = location.pathname === `/visits/${visitId}/session`
  void navigate({ to: '/visits/$visitId', params: { visitId: String(visitId) }, replace })
}

export function useAutoEndVisit() {
  const navigate = useNavigate()
  const source = useAnalyticsSource()
  return (visitId: number) => autoEndVisit(visitId, source, navigate)
}
