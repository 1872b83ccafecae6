import { useEffect, useEffectEvent } from 'react'
import { toast } from 'sonner'
import { isRefusal } from '@/config/backend/api'
import { t } from '@/i18n'
import { useAudioFileUpload } from '@/services/audio-upload'
import { useVisit } from '@/services/visits'
import { noticeNameOf, useIsVisitPageOpen, useOpenVisit } from './visit-page'

/** Whoever looks elsewhere would wait for a note that never comes. The notice stays until the upload is taken up again. */
export function useStoppedUploadNotice(visitId: number) {
  const upload = useAudioFileUpload(visitId)
  const { data: visit, error } = useVisit(visitId)
  const isPageOpen = useIsVisitPageOpen(visitId)
  const openVisit = useEffectEvent(useOpenVisit())
  // A session that was deleted elsewhere misses no recording.
  const isTold = !isPageOpen && !isRefusal(error)
  const title = t(
    `visitNote.transcriptionProgress.${upload?.canResume ? 'uploadInterrupted' : 'uploadFailed'}`,
  )
  const description = visit && noticeNameOf(visit)

  useEffect(() => {
    if (!isTold) return
    const notice = toast.error(title, {
      description,
      duration: Infinity,
      action: { label: t('visits.transcriptReadyToast.open'), onClick: () => openVisit(visitId) },
    })
    return () => void toast.dismiss(notice)
  }, [isTold, title, description, visitId])
}
