import { useEffect, useEffectEvent } from 'react'
import { toast } from 'sonner'
import { isRefusal } from '@/config/backend/api'
import { t } from '@/i18n'
import { useAudioFileUpload } from '@/services/audio-upload'
import { isAddedRecordingVisit, isUploadedVisit, useVisit, type VisitDetail } from '@/services/visits'
import { noticeNameOf, useIsVisitPageOpen, useOpenVisit } from './visit-page'

/**
 * Whoever looks elsewhere would wait for a note that never comes. The notice stays until somebody looks at the visit, or
 * its note is on its way again.
 */
export function useMissingNoteNotice(visitId: number, reason: string | null) {
  const { data: visit, error } = useVisit(visitId)
  const isPageOpen = useIsVisitPageOpen(visitId)
  const openVisit = useEffectEvent(useOpenVisit())
  // A session that was deleted elsewhere misses nothing.
  const title = isPageOpen || isRefusal(error) ? null : reason
  const description = visit && noticeNameOf(visit)

  useEffect(() => {
    if (title === null) return
    const notice = toast.error(title, {
      description,
      duration: Infinity,
      action: { label: t('visits.transcriptReadyToast.open'), onClick: () => openVisit(visitId) },
    })
    return () => void toast.dismiss(notice)
  }, [title, description, visitId])
}

export function useStoppedUploadNotice(visitId: number) {
  const upload = useAudioFileUpload(visitId)
  const reason = upload?.canResume ? 'uploadInterrupted' : 'uploadFailed'
  useMissingNoteNotice(visitId, t(`visitNote.transcriptionProgress.${reason}`))
}

export function failedTranscriptionText(visit: VisitDetail) {
  if (isAddedRecordingVisit(visit)) return t('visitNote.addedRecording.failed')
  return t(`visitNote.transcriptionProgress.${isUploadedVisit(visit) ? 'failedUpload' : 'failed'}`)
}
