import { useState, type ReactNode } from 'react'
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { MessageNotice } from '@/components/kit/status/message-notice'
import { ERROR_CODE } from '@/config/monitoring/error-reports'
import { t } from '@/i18n'
import { openSupportChat } from '@/services/support-chat'
import {
  isAudioExpiredError,
  isUploadedVisit,
  useCompleteVisitAudio,
  type VisitDetail,
} from '@/services/visits'
import { NoteSectionsSkeleton } from '../notes/note-skeleton'
import { isUploadExpired, viewProgress } from './progress-view'
import { TranscriptionProgressSteps } from './transcription-progress-steps'

type TranscriptionProgressPanelProps = {
  visit: VisitDetail
  /** Below the steps: the note as far as it is written. */
  children?: ReactNode
}

export function TranscriptionProgressPanel({ visit, children }: TranscriptionProgressPanelProps) {
  const view = viewProgress(visit)
  return (
    <div className="grid gap-8">
      <TranscriptionProgressSteps visit={visit} view={view} />
      {view.stage === 'uploadStopped' && (
        <MessageNotice>{t('visitNote.transcriptionProgress.uploadStopped')}</MessageNotice>
      )}
      {view.stage === 'failed' && <FailedTranscription visit={visit} />}
      {view.stage !== 'uploadStopped' && view.stage !== 'failed' && (children ?? <NoteSectionsSkeleton />)}
    </div>
  )
}

function FailedTranscription({ visit }: { visit: VisitDetail }) {
  const [isRefusedAsExpired, setRefusedAsExpired] = useState(false)
  const [openedAt] = useState(Date.now)
  const { mutate: completeAudio, isPending } = useCompleteVisitAudio({
    onError: (error) => {
      if (isAudioExpiredError(error)) setRefusedAsExpired(true)
      else toast.error(t('common.requestError'))
    },
  })
  const isExpired = isRefusedAsExpired || isUploadExpired(visit, openedAt)
  const reason = isExpired ? 'expired' : isUploadedVisit(visit) ? 'failedUpload' : 'failed'
  return (
    <div className="grid gap-3">
      <MessageNotice
        action={
          !isExpired && (
            <Button
              size="sm"
              variant="secondary"
              isLoading={isPending}
              onClick={() => completeAudio(visit.id)}
            >
              {t('visitNote.transcriptionProgress.retry')}
            </Button>
          )
        }
      >
        {t(`visitNote.transcriptionProgress.${reason}`)}
      </MessageNotice>
      <SupportCodeLine code={isExpired ? ERROR_CODE.RECORDING_EXPIRED : ERROR_CODE.TRANSCRIPTION_FAILED} />
    </div>
  )
}

const SupportCodeLine = ({ code }: { code: string }) => (
  <p className="flex flex-wrap items-center gap-x-3 text-sm text-base-foreground-placeholder">
    {t('visitNote.transcriptionProgress.supportCode', { code })}
    <Button variant="tertiary" size="inline" className="min-w-0 px-0" onClick={() => openSupportChat()}>
      {t('micSetup.contactSupport')}
    </Button>
  </p>
)
