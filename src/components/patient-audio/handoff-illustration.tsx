import { ExtensionToolbarIllustration } from '@/components/browser-extension/extension-toolbar-illustration'
import { HIGHLIGHTED } from '@/components/browser-extension/highlighted'
import { AppLogo } from '@/components/kit/foundations/app-logo'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { EXTENSION_INSTALL_STEP, type ExtensionInstallStep } from '@/services/patient-audio'

/** Where in the browser the next step is. */
export function HandoffIllustration({ step }: { step: ExtensionInstallStep }) {
  if (step === EXTENSION_INSTALL_STEP.PINNED) return <ExtensionToolbarIllustration />
  return (
    <div
      aria-hidden
      className="overflow-hidden rounded-xl border border-base-border bg-base-background-subtle p-3 text-sm select-none"
    >
      {step === EXTENSION_INSTALL_STEP.CALL ? <CallTab /> : <ToolbarButton />}
    </div>
  )
}

const CallTab = () => (
  <div className="overflow-hidden rounded-lg bg-base-background">
    <p className="flex w-fit items-center gap-2 rounded-br-lg bg-base-background-hover px-3 py-1.5 font-medium">
      <Icons.Video className="size-4" />
      {t('patientAudio.share.picker.meetingTab')}
    </p>
    <div className="grid grid-cols-2 gap-2 p-3 text-base-foreground-muted">
      {['clinician', 'patient'].map((person) => (
        <span key={person} className="grid h-16 place-items-center rounded-md bg-base-background-hover">
          <Icons.User className="size-6" />
        </span>
      ))}
    </div>
  </div>
)

const ToolbarButton = () => (
  <div className="flex items-center gap-3 rounded-lg bg-base-background p-2 text-base-foreground-muted">
    <span className="h-5 flex-1 rounded-full bg-base-background-hover" />
    <span className={`relative grid size-9 place-items-center rounded-lg ${HIGHLIGHTED}`}>
      <AppLogo className="size-5" />
      <span className="absolute -top-1 -right-1 rounded-sm bg-brand-background px-1 text-[0.5rem] leading-3 text-brand-foreground">
        {t('browserExtension.toolbar.badge.call')}
      </span>
      <Icons.MousePointer className="absolute top-6 left-6 size-5 fill-base-background text-base-foreground" />
    </span>
    <Icons.Puzzle className="size-4" />
    <Icons.EllipsisVertical className="size-4" />
  </div>
)
