import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'

interface SuggestedActionButtonProps {
  icon: ReactNode
  label: string
  isDisabled?: boolean
  /** Leads away from the chat. */
  isExternal?: boolean
  onClick: () => void
}

export const SuggestedActionButton = ({
  icon,
  label,
  isDisabled = false,
  isExternal = false,
  onClick,
}: SuggestedActionButtonProps) => (
  <Button
    variant="card"
    disabled={isDisabled}
    PrefixIcon={
      <span className="grid size-7 shrink-0 place-items-center rounded-md bg-brand-background-subtle text-brand-foreground-subtle">
        {icon}
      </span>
    }
    SuffixIcon={isExternal ? <Icons.ArrowUpRight className="text-base-foreground-muted" /> : undefined}
    onClick={onClick}
  >
    {label}
  </Button>
)
