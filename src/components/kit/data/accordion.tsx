import { Accordion as AccordionPrimitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { Icons } from '../foundations/icons'
import { cn } from 'tailwind-variants'

export const Accordion = { Root, Item, Header, Trigger, Content }

function Root(props: ComponentProps<typeof AccordionPrimitive.Root>) {
  return <AccordionPrimitive.Root data-slot="accordion" {...props} />
}

function Item({ className, ...props }: ComponentProps<typeof AccordionPrimitive.Item>) {
  return (
    <AccordionPrimitive.Item
      data-slot="accordion-item"
      className={cn('border-b border-base-border last:border-b-0', className)}
      {...props}
    />
  )
}

function Header({ className, ...props }: ComponentProps<typeof AccordionPrimitive.Header>) {
  return (
    <AccordionPrimitive.Header data-slot="accordion-header" className={cn('flex', className)} {...props} />
  )
}

function Trigger({ className, children, ...props }: ComponentProps<typeof AccordionPrimitive.Trigger>) {
  return (
    <AccordionPrimitive.Trigger
      data-slot="accordion-trigger"
      className={cn(
        'group focus-ring-inset flex w-full flex-1 items-center justify-between gap-4 rounded-sm py-4 text-left text-sm font-medium text-base-foreground',
        'hover:underline disabled:pointer-events-none disabled:text-disable-foreground',
        className,
      )}
      {...props}
    >
      {children}
      <Icons.ChevronDown className="shrink-0 text-base-foreground-placeholder transition-transform group-data-[state=open]:rotate-180" />
    </AccordionPrimitive.Trigger>
  )
}

function Content({ className, children, ...props }: ComponentProps<typeof AccordionPrimitive.Content>) {
  return (
    <AccordionPrimitive.Content
      data-slot="accordion-content"
      className="overflow-hidden text-sm text-base-foreground-muted data-[state=closed]:animate-accordion-close data-[state=open]:animate-accordion-open"
      {...props}
    >
      <div className={cn('pb-4', className)}>{children}</div>
    </AccordionPrimitive.Content>
  )
}
