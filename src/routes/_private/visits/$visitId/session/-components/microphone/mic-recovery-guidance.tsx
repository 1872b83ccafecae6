import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { MIC_PERMISSION_ACTION, type MicPermissionSteps as StepSet } from '@/services/microphone'
import type { MicRecovery } from '../../-session/use-mic-recovery'
import type { MicManualContinuation } from './mic-blocked-copy'

type MicRecoveryGuidanceProps = { recovery: MicRecovery; manualContinuation: MicManualContinuation }

/** What the clinician does by hand. Nothing where the action alone is enough. */
export function MicRecoveryGuidance({ recovery, manualContinuation }: MicRecoveryGuidanceProps) {
  const { action, steps, offersManualContinue } = recovery
  if (!steps && !offersManualContinue) return null
  return (
    <div className="grid gap-3 text-sm">
      {steps && <MicPermissionSteps steps={steps} isFallback={action === MIC_PERMISSION_ACTION.RELOAD} />}
      {offersManualContinue && (
        <ManualContinueButton recovery={recovery} manualContinuation={manualContinuation} />
      )}
    </div>
  )
}

const MicPermissionSteps = ({ steps, isFallback }: { steps: StepSet; isFallback: boolean }) => (
  <div className="grid gap-1">
    {isFallback && <p className="font-semibold">{t('microphone.blocked.fallbackHeading')}</p>}
    <ol className="list-decimal pl-5 text-base-foreground-muted">
      {(['first', 'second', 'third'] as const).map((step) => (
        <li key={step}>{t(`microphone.blocked.steps.${steps}.${step}`)}</li>
      ))}
    </ol>
  </div>
)

const ManualContinueButton = ({ recovery, manualContinuation }: MicRecoveryGuidanceProps) => (
  <div className="flex flex-wrap items-center gap-3">
    <Button size="sm" variant="secondary" onClick={() => void recovery.continueIfAllowed()}>
      {t(`microphone.blocked.continueManually.${manualContinuation}`)}
    </Button>
    <p role="status" className="text-danger-foreground-subtle">
      {recovery.isStillBlocked && t('microphone.blocked.stillBlocked')}
    </p>
  </div>
)
