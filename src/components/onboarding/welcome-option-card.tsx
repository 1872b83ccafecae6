import type { ReactNode } from 'react'
import { tv } from 'tailwind-variants'
import { Badge } from '@/components/kit/status/badge'
import { IconBox } from '@/components/kit/status/icon-box'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { SIZE } from '@/components/kit/foundations/size'

export const WELCOME_CARD_STATUS = { PENDING: 'pending', IDLE: 'idle', DONE: 'done' } as const
type WelcomeCardStatus = (typeof WELCOME_CARD_STATUS)[keyof typeof WELCOME_CARD_STATUS]

const cardVariants = tv({
  slots: {
    card: 'flex flex-col gap-4 rounded-xl border border-base-border p-5 text-sm text-base-foreground',
    list: 'grid gap-3 rounded-lg p-4',
  },
  variants: {
    status: {
      pending: { card: 'bg-base-background', list: 'bg-base-background-muted' },
      idle: { card: 'bg-base-background', list: 'bg-base-background-muted' },
      done: { card: 'bg-base-background-muted', list: 'bg-base-background-muted' },
    },
  },
})

/** A bold beginning and the rest of its sentence. */
type Point = { label: string; text: string }

type WelcomeOptionCardProps = {
  icon: Icon
  title: string
  body: string
  status: WelcomeCardStatus
  /** Beside the title, once it is done. */
  pill?: string
  benefits?: readonly (Point & { icon: Icon })[]
  steps?: readonly Point[]
  notice?: ReactNode
  privacy?: string
  actions?: ReactNode
}

/** One thing that can be set up, or has been. */
export function WelcomeOptionCard({
  icon: OptionIcon,
  title,
  body,
  status,
  pill,
  benefits = [],
  steps = [],
  notice,
  privacy,
  actions,
}: WelcomeOptionCardProps) {
  const styles = cardVariants({ status })
  return (
    <article data-slot="welcome-option-card" data-status={status} className={styles.card()}>
      <header className="flex items-center gap-3">
        <IconBox aria-hidden size={SIZE.LARGE} tone="brand">
          <OptionIcon />
        </IconBox>
        <h3 className="text-base font-semibold">{title}</h3>
        {pill && (
          <Badge size="sm" color="success" fitIcon icon={<Icons.Check />} className="ml-auto">
            {pill}
          </Badge>
        )}
      </header>
      <p className="text-base-foreground-muted">{body}</p>
      {benefits.length > 0 && (
        <ul className={styles.list()}>
          {benefits.map(({ icon: BenefitIcon, ...point }) => (
            <li key={point.label} className="flex gap-3">
              <BenefitIcon className="mt-0.5 shrink-0 text-success-foreground-subtle" />
              <PointText {...point} />
            </li>
          ))}
        </ul>
      )}
      {steps.length > 0 && (
        <ol className={styles.list()}>
          {steps.map((point, index) => (
            <li key={point.label} className="flex gap-3">
              <StepBadge number={index + 1} />
              <PointText {...point} />
            </li>
          ))}
        </ol>
      )}
      {notice}
      {privacy && <p className="text-xs text-base-foreground-muted">{privacy}</p>}
      {actions && <div className="mt-auto grid gap-2">{actions}</div>}
    </article>
  )
}

const PointText = ({ label, text }: Point) => (
  <span>
    <strong className="font-semibold">{label}</strong> {text}
  </span>
)

/** The list numbers its items itself for those who don't see them. */
const StepBadge = ({ number }: { number: number }) => (
  <span
    aria-hidden
    className="grid size-5 shrink-0 place-items-center rounded-full bg-brand-background text-xs font-semibold text-brand-foreground"
  >
    {number}
  </span>
)
