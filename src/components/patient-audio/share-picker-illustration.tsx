import type { ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

const KEY = 'patientAudio.share.picker'

/** What the browser is going to show, with the three places to press. The steps below say the same in words. */
export const SharePickerIllustration = () => (
  <div aria-hidden className="relative rounded-xl bg-base-background-muted p-4 pt-8 text-xs select-none">
    <span className="absolute top-2.5 left-4 font-medium text-base-foreground-placeholder">
      {t(`${KEY}.example`)}
    </span>
    <div className="mx-auto grid max-w-md gap-3 rounded-lg border border-base-border bg-base-background p-3 shadow-md">
      <div className="grid gap-0.5">
        <p className="truncate text-sm font-semibold">{t(`${KEY}.title`, { origin: location.host })}</p>
        <p className="truncate text-base-foreground-placeholder">{t(`${KEY}.subtitle`)}</p>
      </div>
      <div className="flex gap-4 border-b border-base-border font-medium">
        <span className="-mb-px border-b-2 border-brand-ring pb-1.5">{t(`${KEY}.tabPane`)}</span>
        <span className="pb-1.5 text-base-foreground-placeholder">{t(`${KEY}.windowPane`)}</span>
      </div>
      <div className="grid grid-cols-[1fr_auto] items-center gap-3">
        <div className="grid gap-1">
          <Tab icon={<Icons.Globe />}>{t(`${KEY}.ourTab`)}</Tab>
          <Tab icon={<Icons.Video />} step={1}>
            {t(`${KEY}.meetingTab`)}
          </Tab>
        </div>
        <span className="grid h-16 w-24 place-items-center rounded-md bg-base-background-hover text-base-foreground-placeholder">
          <Icons.Video className="size-6" />
        </span>
      </div>
      <div className="flex flex-wrap items-center justify-between gap-2">
        <span className="flex items-center gap-2">
          <span className="flex h-4 w-7 justify-end rounded-full bg-brand-ring p-0.5">
            <span className="size-3 rounded-full bg-base-background" />
          </span>
          {t(`${KEY}.tabAudio`)}
          <Mark step={2} />
        </span>
        <span className="ms-auto flex items-center gap-2">
          <span className="px-2 py-1 text-base-foreground-placeholder">{t(`${KEY}.cancel`)}</span>
          <span className="rounded-full bg-brand-background px-3 py-1 font-semibold text-brand-foreground">
            {t(`${KEY}.share`)}
          </span>
          <Mark step={3} />
        </span>
      </div>
    </div>
  </div>
)

const Tab = ({ icon, step, children }: { icon: ReactNode; step?: number; children: ReactNode }) => (
  <span
    className={cn(
      'flex items-center gap-2 rounded-md px-2 py-1.5 [&_svg]:size-3.5',
      step ? 'bg-brand-background-subtle font-semibold text-brand-foreground-subtle' : '',
    )}
  >
    {icon}
    <span className="truncate">{children}</span>
    {step && <Mark step={step} />}
  </span>
)

const Mark = ({ step }: { step: number }) => (
  <span className="grid size-5 shrink-0 place-items-center rounded-full bg-danger-background font-semibold text-danger-foreground">
    {step}
  </span>
)
