import { Banner } from '@/components/kit/status/banner'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { useMicRecovery, type MicRecoveryOptions } from '../../-session/use-mic-recovery'
import { InterruptionAlertDialog } from '../interruption/interruption-alert-dialog'
import { micBlockedCopy, type MicContinuation, type MicManualContinuation } from './mic-blocked-copy'
import { MicRecoveryAction } from './mic-recovery-action'
import { MicRecoveryGuidance } from './mic-recovery-guidance'

type MicBlockedBannerProps = MicRecoveryOptions & {
  variant?: 'warning' | 'error'
  continuation: MicContinuation
  continuesOnGrant: boolean
  manualContinuation: MicManualContinuation
}

export function MicBlockedBanner({
  variant = 'warning',
  continuation,
  continuesOnGrant,
  manualContinuation,
  ...options
}: MicBlockedBannerProps) {
  const recovery = useMicRecovery(options)
  const hasGuidance = recovery.steps !== null || recovery.offersManualContinue
  return (
    <Banner
      role="alert"
      data-slot="mic-blocked-banner"
      variant={variant}
      icon={Icons.MicOff}
      {...micBlockedCopy(options.cause, continuation, continuesOnGrant)}
      actions={<MicRecoveryAction recovery={recovery} />}
    >
      {hasGuidance && <MicRecoveryGuidance recovery={recovery} manualContinuation={manualContinuation} />}
    </Banner>
  )
}

/** Over everything, when the microphone was taken away while recording. */
export function MicBlockedDialog({
  onAcknowledge,
  ...options
}: MicRecoveryOptions & { onAcknowledge: () => void }) {
  const recovery = useMicRecovery(options)
  return (
    <InterruptionAlertDialog
      icon={Icons.MicOff}
      {...micBlockedCopy(options.cause, 'resume', true)}
      action={<MicRecoveryAction recovery={recovery} />}
      onAcknowledge={onAcknowledge}
    >
      <MicRecoveryGuidance recovery={recovery} manualContinuation="resume" />
    </InterruptionAlertDialog>
  )
}

export const MicAllowedBanner = () => (
  <Banner
    role="status"
    variant="success"
    icon={Icons.Mic}
    title={t('microphone.blocked.ready.title')}
    description={t('microphone.blocked.ready.body')}
  />
)
