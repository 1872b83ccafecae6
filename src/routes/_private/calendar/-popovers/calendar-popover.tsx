import type { ComponentProps, ReactElement, ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { Popover } from '@/components/kit/overlays/popover'

type CalendarPopoverProps = ComponentProps<typeof Popover.Root> & {
  trigger: ReactElement
  label: string
  className?: string
  children: ReactNode
}

/** Hangs below its block, and stays in the window when the block is scrolled away. */
export const CalendarPopover = ({ trigger, label, className, children, ...root }: CalendarPopoverProps) => (
  <Popover.Root {...root}>
    <Popover.Trigger asChild>{trigger}</Popover.Trigger>
    <Popover.Content
      align="start"
      sticky="always"
      aria-label={label}
      className={cn('ph-no-capture w-64', className)}
      onCloseAutoFocus={(event) => {
        // The form or the dialog that a choice has opened keeps the focus.
        if (document.activeElement !== document.body) event.preventDefault()
      }}
    >
      {children}
    </Popover.Content>
  </Popover.Root>
)
