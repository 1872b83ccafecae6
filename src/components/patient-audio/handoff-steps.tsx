import { cn } from 'tailwind-variants'
import { StepBadge } from '@/components/browser-extension/step-badge'
import { t } from '@/i18n'
import {
  EXTENSION_INSTALL_STEP,
  type buildInstallSteps,
  type ExtensionInstallStep,
} from '@/services/patient-audio'
import { NumberedSteps } from './numbered-steps'

const KEY = 'patientAudio.extensionWait.steps'

type HandoffStepsProps = Pick<ReturnType<typeof buildInstallSteps>, 'steps'> & { platform: string | null }

/** How far the clinician has come, with help for the step that is next. */
export const HandoffSteps = ({ steps, platform }: HandoffStepsProps) => (
  <ol className="grid gap-3 text-sm">
    {steps.map(({ step, status }, index) => (
      <li key={step} aria-current={status === 'current' ? 'step' : undefined} className="flex gap-3">
        <StepBadge number={index + 1} status={status} />
        <div className="grid min-w-0 gap-1.5 pt-1">
          <p className={cn(status === 'current' ? 'font-semibold' : 'text-base-foreground-muted')}>
            {t(`${KEY}.${step}`)}
            {status === 'done' && <span className="sr-only"> ({t(`${KEY}.done`)})</span>}
          </p>
          {status === 'current' && <StepHint step={step} platform={platform} />}
        </div>
      </li>
    ))}
  </ol>
)

function StepHint({ step, platform }: { step: ExtensionInstallStep; platform: string | null }) {
  if (step === EXTENSION_INSTALL_STEP.PINNED) return <p>{t(`${KEY}.pinnedHint`)}</p>
  if (step !== EXTENSION_INSTALL_STEP.CLICK) return null
  const goToCall = platform ? t(`${KEY}.goToPlatformCall`, { platform }) : t(`${KEY}.goToCall`)
  return <NumberedSteps steps={[goToCall, t(`${KEY}.clickButton`)]} />
}
