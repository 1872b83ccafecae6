/*
 * Lists the two steps of the installation, side by side from the `sm` breakpoint on. Each `Step`
 * sets a drawn picture above its number and text. The picture is hidden from assistive technology,
 * so whatever the user has to know must also be in the step's label.
 */
import type { ReactNode } from 'react'
import { AppLogo } from '@/components/kit/foundations/app-logo'
import { t } from '@/i18n'
import { HIGHLIGHTED } from './highlighted'
import { StepBadge } from './step-badge'

/** What to click in the store, and then in the browser's question. */
export const InstallSteps = () => (
  <ol className="grid gap-3 sm:grid-cols-2">
    <Step number={1} label={t('browserExtension.install.step1Label')}>
      <AppLogo className="size-8" />
      <span className="flex-1 text-sm font-semibold">
        {t('browserExtension.install.illustration.listingName')}
      </span>
      <Chip isHighlighted>{t('browserExtension.install.illustration.addToChrome')}</Chip>
    </Step>
    <Step number={2} label={t('browserExtension.install.step2Label')}>
      <span className="w-full text-sm font-semibold">
        {t('browserExtension.install.illustration.dialogTitle')}
      </span>
      <span className="ml-auto flex gap-2">
        <Chip>{t('browserExtension.install.illustration.cancel')}</Chip>
        <Chip isHighlighted>{t('browserExtension.install.illustration.addExtension')}</Chip>
      </span>
    </Step>
  </ol>
)

/** `children` is the picture, which only shows what the text says. */
const Step = ({ number, label, children }: { number: number; label: string; children: ReactNode }) => (
  <li className="grid content-between gap-3 rounded-xl border border-base-border p-3">
    <div
      aria-hidden
      className="flex min-h-24 flex-wrap items-center gap-2 rounded-lg bg-base-background-muted p-3 select-none"
    >
      {children}
    </div>
    <p className="flex items-center gap-2 text-sm">
      <StepBadge number={number} />
      <span>
        {t('browserExtension.install.stepAction')} <strong>{label}</strong>
      </span>
    </p>
  </li>
)

/**
 * A span and not a button, since it only looks like one: a control that takes focus inside an
 * `aria-hidden` picture would be reached by keyboard without being announced. In the second step
 * "cancel" stays plain and only the chip to click is highlighted.
 */
const Chip = ({ isHighlighted = false, children }: { isHighlighted?: boolean; children: string }) => (
  <span
    className={`rounded-full px-2.5 py-1 text-xs font-medium ${isHighlighted ? HIGHLIGHTED : 'bg-base-background'}`}
  >
    {children}
  </span>
)
