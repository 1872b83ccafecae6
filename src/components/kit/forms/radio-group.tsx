/*
 * Styles the radio buttons of Radix, which keeps the chosen value and handles the keyboard. The
 * indicator belongs inside an item, and items belong inside the root.
 */
import { RadioGroup as RadioGroupPrimitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

export const RadioGroup = { Root, Item, Indicator }

function Root({ className, ...props }: ComponentProps<typeof RadioGroupPrimitive.Root>) {
  return (
    <RadioGroupPrimitive.Root
      data-slot="radio-group"
      className={cn('flex flex-col gap-3', className)}
      {...props}
    />
  )
}

/**
 * The invisible after element widens the area to press: 14 px inside the border plus 8 px on each
 * side makes 30 px. The peer class lets a label that follows in the same parent react to the
 * disabled state.
 */
function Item({ className, ...props }: ComponentProps<typeof RadioGroupPrimitive.Item>) {
  return (
    <RadioGroupPrimitive.Item
      data-slot="radio-group-item"
      className={cn(
        'peer focus-ring relative flex size-4 shrink-0 items-center justify-center rounded-full border border-base-ring bg-base-background text-brand-foreground transition-colors',
        'after:absolute after:-inset-2 after:content-[""]',
        'not-disabled:data-[state=checked]:border-brand-background not-disabled:data-[state=checked]:bg-brand-background',
        'disabled:cursor-not-allowed disabled:border-disable-border disabled:bg-disable-background disabled:text-disable-foreground',
        className,
      )}
      {...props}
    />
  )
}

/**
 * The dot takes the item's text colour, so it turns grey along with a disabled item.
 */
function Indicator({ className, ...props }: ComponentProps<typeof RadioGroupPrimitive.Indicator>) {
  return (
    <RadioGroupPrimitive.Indicator
      data-slot="radio-group-indicator"
      className={cn('size-2 rounded-full bg-current', className)}
      {...props}
    />
  )
}
