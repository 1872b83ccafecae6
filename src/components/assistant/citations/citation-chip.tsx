import type { ReactNode } from 'react'
import { tv } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

export const citationChipVariants = tv({
  base: [
    'ph-no-capture inline-flex h-5 max-w-44 items-center gap-1 rounded-full border border-base-border px-1.5',
    'bg-base-background-muted align-middle text-xs font-normal text-base-foreground-muted not-italic select-none',
  ],
  variants: {
    isInteractive: {
      true: [
        'focus-ring hover:bg-base-background-hover',
        'data-[state=open]:border-brand-border data-[state=open]:bg-brand-background-subtle',
      ],
    },
  },
})

/** What a chip says: its first source, and how many more there are. */
export const CitationChipContent = ({
  icon,
  label,
  count,
}: {
  icon: ReactNode
  label: string
  count: number
}) => (
  <>
    {icon}
    <span className="truncate">{label}</span>
    {count > 1 && <span className="shrink-0 tabular-nums">+{count - 1}</span>}
  </>
)

/** Stands for sources that are not known, or not yet. */
export const CitationFallbackChip = ({ count }: { count: number }) => (
  <span data-slot="citation-spot" className={citationChipVariants()}>
    <CitationChipContent
      icon={<Icons.Link aria-hidden className="size-3 shrink-0" />}
      label={t('chat.source')}
      count={count}
    />
  </span>
)
