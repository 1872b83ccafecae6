import { useState, type ComponentProps } from 'react'
import { toast } from 'sonner'
import { Banner } from '@/components/kit/status/banner'
import { Button } from '@/components/kit/actions/button'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import {
  invalidateVisitAfterChange,
  isAudioExpiredError,
  isTranscriptionFailed,
  isTranscriptionProcessing,
  useHasNewerWords,
  useTranscribeAgain,
  type VisitDetail,
} from '@/services/visits'
import { ResumeRecordingButton } from '../header/resume-recording-button'

type AddedRecordingBannerProps = {
  visit: VisitDetail
  /** The viewer recorded the visit. */
  canRecord: boolean
}

/** What became of a recording, or of late words, that came when there was a note already. */
export function AddedRecordingBanner({ visit, canRecord }: AddedRecordingBannerProps) {
  const [isDismissed, setDismissed] = useState(false)
  const hasNewerWords = useHasNewerWords(visit)
  if (isTranscriptionProcessing(visit)) {
    return (
      <CompactBanner
        role="status"
        icon={SpinningLoader}
        title={t('visitNote.addedRecording.transcribing')}
        description={t('visitNote.addedRecording.transcribingDescription')}
      />
    )
  }
  if (isTranscriptionFailed(visit)) return <FailedBanner visit={visit} canRecord={canRecord} />
  if (isDismissed || !hasNewerWords) return null
  return (
    <CompactBanner
      role="status"
      icon={Icons.Check}
      title={t('visitNote.addedRecording.updated')}
      description={t('visitNote.addedRecording.updatedDescription')}
      dismiss={{ label: t('visitNote.addedRecording.dismiss'), onDismiss: () => setDismissed(true) }}
    />
  )
}

const CompactBanner = (props: ComponentProps<typeof Banner>) => (
  <Banner variant="neutral" placement="compact" {...props} />
)

const SpinningLoader: Icon = (props) => <Icons.LoaderCircle {...props} className="animate-spin" />

/** Lasts as long as the failure, so what it knows of it does, too. */
function FailedBanner({ visit, canRecord }: AddedRecordingBannerProps) {
  const [isExpired, setExpired] = useState(false)
  const { mutate: transcribeAgain, isPending } = useTranscribeAgain({
    onError: (error) => {
      if (isAudioExpiredError(error)) {
        setExpired(true)
        return
      }
      invalidateVisitAfterChange(visit.id)
      toast.error(t('common.requestError'))
    },
  })
  return (
    <CompactBanner
      role="alert"
      variant="error"
      icon={Icons.AlertCircle}
      title={t('visitNote.addedRecording.failed')}
      description={t(`visitNote.addedRecording.${isExpired ? 'expiredDescription' : 'failedDescription'}`)}
      actions={
        canRecord && (
          <>
            {!isExpired && (
              <Button
                size="sm"
                variant="secondary"
                isLoading={isPending}
                onClick={() => transcribeAgain(visit.id)}
              >
                {t('visitNote.addedRecording.retry')}
              </Button>
            )}
            <ResumeRecordingButton visit={visit} label={t('visitNote.addedRecording.recordAgain')} />
          </>
        )
      }
    />
  )
}
