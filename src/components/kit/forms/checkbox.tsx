import { Checkbox as CheckboxPrimitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { Icons } from '../foundations/icons'
import { cn } from 'tailwind-variants'

export function Checkbox({ className, ...props }: ComponentProps<typeof CheckboxPrimitive.Root>) {
  return (
    <CheckboxPrimitive.Root
      data-slot="checkbox"
      className={cn(
        'peer focus-ring relative flex size-4 shrink-0 items-center justify-center rounded-xs border border-base-ring bg-base-background text-brand-foreground transition-colors',
        // A finger needs more than the 16 px that it sees.
        'after:absolute after:-inset-2 after:content-[""]',
        'not-disabled:data-[state=checked]:border-brand-background not-disabled:data-[state=checked]:bg-brand-background',
        'not-disabled:data-[state=indeterminate]:border-brand-background not-disabled:data-[state=indeterminate]:bg-brand-background',
        'aria-invalid:border-2 aria-invalid:border-danger-ring',
        'disabled:cursor-not-allowed disabled:border-disable-border disabled:bg-disable-background disabled:text-disable-foreground',
        className,
      )}
      {...props}
    >
      <CheckboxPrimitive.Indicator data-slot="checkbox-indicator" className="group">
        <Icons.Check className="size-3.5 stroke-3 group-data-[state=indeterminate]:hidden" />
        <Icons.Minus className="hidden size-3.5 stroke-3 group-data-[state=indeterminate]:block" />
      </CheckboxPrimitive.Indicator>
    </CheckboxPrimitive.Root>
  )
}
