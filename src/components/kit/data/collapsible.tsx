import { Collapsible as CollapsiblePrimitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'
import { Icons } from '../foundations/icons'

/** A line that shows more when it is pressed. Many of them that belong together are an `Accordion`. */
export const Collapsible = { Root: CollapsiblePrimitive.Root, Trigger, Content }

function Trigger({ className, children, ...props }: ComponentProps<typeof CollapsiblePrimitive.Trigger>) {
  return (
    <CollapsiblePrimitive.Trigger
      data-slot="collapsible-trigger"
      className={cn(
        'group flex min-h-8 max-w-full min-w-0 items-center gap-2 rounded-sm text-left text-sm focus-ring-inset hover:text-base-foreground',
        className,
      )}
      {...props}
    >
      {children}
      <Icons.ChevronDown
        aria-hidden
        className="size-4 shrink-0 text-base-foreground-placeholder transition-transform group-data-[state=open]:rotate-180"
      />
    </CollapsiblePrimitive.Trigger>
  )
}

function Content({ className, ...props }: ComponentProps<typeof CollapsiblePrimitive.Content>) {
  return (
    <CollapsiblePrimitive.Content
      data-slot="collapsible-content"
      className={cn(
        'overflow-hidden [--radix-accordion-content-height:var(--radix-collapsible-content-height)]',
        'data-[state=closed]:animate-accordion-close data-[state=open]:animate-accordion-open',
        className,
      )}
      {...props}
    />
  )
}
