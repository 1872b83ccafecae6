import { useEffect } from 'react'
import { Button } from '@/components/kit/actions/button'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { MessageNotice } from '@/components/kit/status/message-notice'
import { useIsOnline } from '@/hooks/use-is-online'
import { useNow } from '@/hooks/use-now'
import { t } from '@/i18n'
import { audioUploadQueue } from '@/services/audio-upload'
import {
  isPrerecordedVisit,
  TRANSCRIPTION_STATUS,
  useCompleteVisitAudio,
  type VisitDetail,
} from '@/services/visits'
import { slowAfterMs } from './estimate'

const LOOK_EVERY_MS = 5_000

/**
 * For the clinician who recorded the visit. Only the device that did so says when all of its audio has arrived. Where it
 * doesn't come back nobody else would, and after a day the recording is deleted.
 */
export function LateRecording({ visit }: { visit: VisitDetail }) {
  const now = useNow(LOOK_EVERY_MS).getTime()
  const isOnline = useIsOnline()
  const { mutate: completeAudio, isPending } = useCompleteVisitAudio({
    onError: () => notifyToast('error', t('common.requestError')),
  })
  const endedAt = Date.parse(visit.endDate ?? visit.updatedAt)
  const isAwaited = isPrerecordedVisit(visit) && visit.transcriptionStatus === TRANSCRIPTION_STATUS.Uploading
  const isLate = now - endedAt >= slowAfterMs('upload', visit.duration)
  const isSentHere = audioUploadQueue.recordings().some(({ visitId }) => visitId === visit.id)
  const isMissed = isAwaited && isLate && isOnline && !isSentHere
  // A tab that is closed by now may have left it on this device.
  useEffect(() => {
    if (!isMissed) return undefined
    void audioUploadQueue.pump()
    const looking = setInterval(() => void audioUploadQueue.pump(), LOOK_EVERY_MS)
    return () => clearInterval(looking)
  }, [isMissed])
  if (!isMissed) return null
  return (
    <MessageNotice
      tone="stopped"
      action={
        <Button size="sm" variant="secondary" isLoading={isPending} onClick={() => completeAudio(visit.id)}>
          {t('visitNote.transcriptionProgress.transcribeArrived')}
        </Button>
      }
    >
      {t('visitNote.transcriptionProgress.lateRecording')}
    </MessageNotice>
  )
}
