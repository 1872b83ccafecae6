import { Popover as PopoverPrimitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

/** A floating panel beside a trigger or another element. */
export const Popover = { Root: PopoverPrimitive.Root, Trigger, Anchor, Content }

function Trigger(props: ComponentProps<typeof PopoverPrimitive.Trigger>) {
  return <PopoverPrimitive.Trigger data-slot="popover-trigger" {...props} />
}

function Anchor(props: ComponentProps<typeof PopoverPrimitive.Anchor>) {
  return <PopoverPrimitive.Anchor data-slot="popover-anchor" {...props} />
}

type ContentProps = ComponentProps<typeof PopoverPrimitive.Content> & {
  /** Render into this element instead of the document's body: needed inside a dialog. */
  container?: HTMLElement | null
}

function Content({ container, className, ...props }: ContentProps) {
  return (
    <PopoverPrimitive.Portal container={container}>
      <PopoverPrimitive.Content
        data-slot="popover-content"
        sideOffset={4}
        collisionPadding={8}
        className={cn(
          'z-50 max-h-(--radix-popover-content-available-height) w-72 origin-(--radix-popover-content-transform-origin) rounded-lg border border-base-border bg-base-background p-4 text-sm text-base-foreground shadow-md outline-none overflow-y-auto',
          'animate-pop-in data-[state=closed]:animate-pop-out',
          className,
        )}
        {...props}
      />
    </PopoverPrimitive.Portal>
  )
}
