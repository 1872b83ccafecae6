import { cn } from 'tailwind-variants'
import type { Icon } from '@/components/kit/foundations/icons'

export type Guarantee = { id: string; icon: Icon; text: string }

/** What is read of an account, and what is promised about it. */
export const GuaranteeList = ({ items, className }: { items: readonly Guarantee[]; className?: string }) => (
  <ul className={cn('grid gap-3 text-sm', className)}>
    {items.map(({ id, icon: GuaranteeIcon, text }) => (
      <li key={id} className="flex items-start gap-2.5">
        <GuaranteeIcon aria-hidden className="mt-0.5 size-4 shrink-0 text-brand-foreground-subtle" />
        {text}
      </li>
    ))}
  </ul>
)
