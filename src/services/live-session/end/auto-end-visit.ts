import { useNavigate, type UseNavigateResult } from '@tanstack/react-router'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { useAnalyticsSource } from '@/services/analytics'
import { audioUploadQueue } from '@/services/audio-upload'
import { transcriptionEngine } from '@/services/transcription'
import { invalidateVisitAfterChange } from '@/services/visits'
import type { Source } from '@desktop/analytics-source'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { showAsCompleted, trackCompletedElsewhere } from '../visit-changes/recording-reports'

/** Closes the session of a visit that another window or device has completed. */
export function autoEndVisit(visitId: number, source: Source, navigate: UseNavigateResult<string>) {
  trackCompletedElsewhere(visitId, source)
  void transcriptionEngine.stop({ dropBacklog: true })
  if (audioUploadQueue.isRecording(visitId)) audioUploadQueue.endRecording(visitId)
  showAsCompleted(visitId)
  getLiveVisitState().endVisit()
  toast.info(t('visits.autoEnded'))
  invalidateVisitAfterChange(visitId)
  void navigate({ to: '/visits/$visitId', params: { visitId: String(visitId) } })
}

export function useAutoEndVisit() {
  const navigate = useNavigate()
  const source = useAnalyticsSource()
  return (visitId: number) => autoEndVisit(visitId, source, navigate)
}
