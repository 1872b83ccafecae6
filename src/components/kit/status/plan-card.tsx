/*
 * Shows a titled, ordered list of steps under a header that tells how far the whole has come.
 * PlanCard fills the header and hands each item, together with the shared isSpinning flag, to
 * PlanRow, which draws one step. The status of an item is the key to its colours in rowVariants,
 * its still icon in STATUS_ICON and its translated text, so a new status needs an entry in all
 * three. No state is kept here: what is shown follows from the props.
 */
import { useId, type ReactNode } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import { t } from '@/i18n'
import { Icons, type Icon } from '../foundations/icons'
import { ProgressBar } from './progress-bar'

/**
 * Two pairs look alike in part: in_progress and pending share a still icon, pending and
 * not_reached share their colours. What sets not_reached apart is the dashed icon and the words at
 * the end of its row.
 */
export type PlanItemStatus = 'completed' | 'in_progress' | 'pending' | 'failed' | 'not_reached'

export interface PlanItem {
  label: string
  status: PlanItemStatus
  /** Below the label: how it goes. */
  detail?: ReactNode
}

const planCardVariants = tv({
  slots: {
    root: 'overflow-hidden rounded-xl border border-base-border bg-base-background',
    header: 'grid gap-3',
    progressLabel: 'shrink-0 text-base-foreground-muted tabular-nums',
    list: 'grid',
  },
  variants: {
    orientation: {
      vertical: { header: 'p-4 pb-2', progressLabel: 'text-xs', list: 'gap-2 p-4 pt-2' },
      horizontal: {
        header: 'p-5 pb-3 sm:p-6 sm:pb-4',
        progressLabel: 'text-sm',
        list: 'gap-3 p-5 pt-2 sm:auto-cols-fr sm:grid-flow-col sm:gap-6 sm:p-6 sm:pt-2',
      },
    },
  },
  defaultVariants: { orientation: 'vertical' },
})

type PlanCardProps = VariantProps<typeof planCardVariants> & {
  title: string
  /**
   * Shown in this order. Rows are keyed by their position, so two steps may have the same label.
   */
  items: readonly PlanItem[]
  /** Without it the header counts what is done. */
  progress?: { value: number; label: string; valueText: string }
  /** Whether what is in progress is being worked on right now. */
  isSpinning?: boolean
  /** Below the steps: what is being done for them. */
  children?: ReactNode
}

/** Steps of a longer work, each with how far it is. */
export function PlanCard({
  title,
  items,
  progress,
  orientation,
  isSpinning = true,
  children,
}: PlanCardProps) {
  // Names the section, and the progress bar if there is one, after the heading. An id from useId
  // keeps several cards on a page apart.
  const titleId = useId()
  const styles = planCardVariants({ orientation })
  // Failed and unreached steps stay in the total but are not counted as done: two completed, one
  // failed and one pending give 2 of 4. An empty list gives 0 of 0.
  const completed = items.filter(({ status }) => status === 'completed').length
  return (
    <section data-slot="plan-card" aria-labelledby={titleId} className={styles.root()}>
      <header className={styles.header()}>
        <div className="flex items-baseline justify-between gap-4">
          <h3
            id={titleId}
            className="text-xs font-semibold tracking-wider text-base-foreground-muted uppercase"
          >
            {title}
          </h3>
          <span className={styles.progressLabel()}>
            {progress?.label ?? t('common.planCard.progress', { completed, total: items.length })}
          </span>
        </div>
        {progress && (
          <ProgressBar aria-labelledby={titleId} value={progress.value} valueText={progress.valueText} />
        )}
      </header>
      <ol className={styles.list()}>
        {items.map((item, index) => (
          <PlanRow key={index} isSpinning={isSpinning} {...item} />
        ))}
      </ol>
      {children && <div className="border-t border-base-border px-4 py-2">{children}</div>}
    </section>
  )
}

const rowVariants = tv({
  slots: {
    icon: 'mt-0.5 size-4 shrink-0',
    label: 'truncate text-sm',
  },
  variants: {
    status: {
      completed: { icon: 'text-success-foreground-subtle', label: 'text-base-foreground-muted' },
      in_progress: { icon: 'text-brand-foreground-subtle', label: 'font-semibold' },
      pending: { icon: 'text-base-foreground-placeholder', label: 'text-base-foreground-placeholder' },
      failed: { icon: 'text-danger-foreground-subtle', label: 'font-semibold' },
      not_reached: { icon: 'text-base-foreground-placeholder', label: 'text-base-foreground-placeholder' },
    },
  },
})

/**
 * The Record type makes the compiler ask for an icon for each status. The circle of in_progress is
 * seen while isSpinning is false; otherwise PlanRow puts the loader in its place.
 */
const STATUS_ICON: Record<PlanItemStatus, Icon> = {
  completed: Icons.CircleCheck,
  in_progress: Icons.Circle,
  pending: Icons.Circle,
  failed: Icons.AlertCircle,
  not_reached: Icons.CircleDashed,
}

function PlanRow({ label, status, detail, isSpinning }: PlanItem & { isSpinning: boolean }) {
  const styles = rowVariants({ status })
  // Decides on both the loader icon and its turning, so the two can't disagree. With reduced
  // motion the loader is still shown, but stands still.
  const isWorking = status === 'in_progress' && isSpinning
  const StatusIcon = isWorking ? Icons.LoaderCircle : STATUS_ICON[status]
  const isNotReached = status === 'not_reached'
  // The text is read out before the label. For not_reached it is also visible at the end of the
  // row, hidden there from screen readers, which would else say it twice.
  const statusText = isNotReached ? t('common.planCard.notReached') : t(`common.planCard.status.${status}`)
  return (
    <li aria-current={status === 'in_progress' ? 'step' : undefined} className="flex min-w-0 gap-2">
      <StatusIcon aria-hidden className={styles.icon({ class: isWorking && 'motion-safe:animate-spin' })} />
      <div className="grid min-w-0 grow gap-0.5">
        <span className="flex min-w-0 items-baseline gap-2">
          <span title={label} className={styles.label()}>
            <span className="sr-only">{statusText}: </span>
            {label}
          </span>
          {isNotReached && (
            <span aria-hidden className="ml-auto shrink-0 text-xs text-base-foreground-placeholder">
              {statusText}
            </span>
          )}
        </span>
        {detail && <span className="text-xs text-base-foreground-placeholder">{detail}</span>}
      </div>
    </li>
  )
}
