import { useImperativeHandle, type ReactNode, type Ref } from 'react'
import { cn } from 'tailwind-variants'
import { Popover } from '@/components/kit/overlays/popover'
import type { Layer } from './use-layer'

type CalendarPopoverProps = { layer: Layer; label: string; className?: string; children: ReactNode }

/** Hangs below its block, and stays in the window when the block is scrolled away. */
export const CalendarPopover = ({ layer, label, className, children }: CalendarPopoverProps) => (
  <Popover.Root open={layer.open} onOpenChange={layer.onOpenChange}>
    <Popover.Trigger asChild>
      <DrawnButton button={layer.button} />
    </Popover.Trigger>
    <Popover.Content
      id={layer.id}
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

type DrawnButtonProps = { button: HTMLButtonElement; ref?: Ref<HTMLButtonElement> }

/** The popover stands beside its button, and gives it the focus back, although it is drawn elsewhere. */
function DrawnButton({ button, ref }: DrawnButtonProps) {
  useImperativeHandle(ref, () => button, [button])
  return null
}
