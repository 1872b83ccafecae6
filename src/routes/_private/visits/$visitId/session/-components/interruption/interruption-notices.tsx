import { Banner } from '@/components/kit/status/banner'
import { Button } from '@/components/kit/actions/button'
import {
  INTERRUPTION_ACTION_ICON,
  INTERRUPTION_ICON,
  type ShownInterruption,
} from '@/components/live-session/interruption-icons'
import { t } from '@/i18n'
import { InterruptionAlertDialog } from './interruption-alert-dialog'
import { useBusyAction } from './use-busy-action'

type NoticeProps = {
  cause: ShownInterruption
  /** The microphone is still on. */
  isAudioKept: boolean
  isResumeDisabled: boolean
  onResume: () => Promise<void>
}

const descriptionOf = ({ cause, isAudioKept }: NoticeProps) =>
  isAudioKept ? t('visits.interruption.audioIsKept') : t(`visits.interruption.reasons.${cause}.signalBody`)

/** Comes first, over everything. */
export function InterruptionDialog({
  onAcknowledge,
  ...notice
}: NoticeProps & { onAcknowledge: () => void }) {
  const { run, isBusy } = useBusyAction(notice.onResume)
  return (
    <InterruptionAlertDialog
      icon={INTERRUPTION_ICON[notice.cause]}
      title={t(`visits.interruption.reasons.${notice.cause}.signalTitle`)}
      description={descriptionOf(notice)}
      isBusy={isBusy}
      onAcknowledge={onAcknowledge}
      action={<ResumeButton {...notice} label="signalAction" isBusy={isBusy} onPress={run} />}
    />
  )
}

/** Stays on the page until the recording goes on. */
export function InterruptionBanner(notice: NoticeProps) {
  const { run, isBusy } = useBusyAction(notice.onResume)
  return (
    <Banner
      role="alert"
      variant="error"
      icon={INTERRUPTION_ICON[notice.cause]}
      title={t(`visits.interruption.reasons.${notice.cause}.signalTitle`)}
      description={descriptionOf(notice)}
      actions={<ResumeButton {...notice} label="bannerAction" isBusy={isBusy} onPress={run} />}
    />
  )
}

type ResumeButtonProps = Pick<NoticeProps, 'cause' | 'isResumeDisabled'> & {
  label: 'signalAction' | 'bannerAction'
  isBusy: boolean
  onPress: () => void
}

function ResumeButton({ cause, label, isResumeDisabled, isBusy, onPress }: ResumeButtonProps) {
  const ActionIcon = INTERRUPTION_ACTION_ICON[cause]
  // A lost connection comes back by itself.
  if (!ActionIcon || cause === 'network') return null
  return (
    <Button
      size="sm"
      PrefixIcon={<ActionIcon />}
      disabled={isResumeDisabled}
      isLoading={isBusy}
      onClick={onPress}
    >
      {t(`visits.interruption.reasons.${cause}.${label}`)}
    </Button>
  )
}
