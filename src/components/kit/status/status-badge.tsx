/*
 * Shows a label in a pill whose colours follow the variant. There is no default variant: without
 * one the pill has its shape but no colours of its own. Some variants look the same, such as
 * in_progress and pending, so the label has to tell them apart.
 */
import { tv, type VariantProps } from 'tailwind-variants'

const statusBadgeVariants = tv({
  base: 'inline-flex w-fit rounded-full px-2.5 py-1 text-sm font-semibold shadow-xs',
  variants: {
    variant: {
      completed: 'bg-success-background-subtle text-brand-foreground-subtle',
      soap: 'bg-disable-background text-brand-foreground-subtle',
      in_progress: 'bg-warning-background-subtle text-warning-foreground-subtle',
      pending: 'bg-warning-background-subtle text-warning-foreground-subtle',
      paused: 'bg-disable-background text-base-foreground-muted',
      draft: 'bg-disable-background text-base-foreground-muted',
      danger: 'bg-danger-background-subtle text-danger-foreground-subtle',
    },
  },
})

type StatusBadgeProps = VariantProps<typeof statusBadgeVariants> & { label: string; className?: string }

export function StatusBadge({ label, variant, className }: StatusBadgeProps) {
  return <span className={statusBadgeVariants({ variant, className })}>{label}</span>
}
