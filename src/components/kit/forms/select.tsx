/*
 * Styles the select of Radix, which keeps the value, the open state and the keyboard handling. The
 * trigger shows the text of the chosen item, and the content opens in a portal with items, groups
 * and scroll buttons. Items can carry a description and a locked state, neither of which becomes
 * part of the text in the trigger. The data-slot names matter for the look, since the trigger
 * styles its value through one of them.
 */
import { Select as SelectPrimitive } from 'radix-ui'
import type { ComponentProps, ReactNode } from 'react'
import { cn, tv, type VariantProps } from 'tailwind-variants'
import { Icons } from '../foundations/icons'
import { LockedBadge } from '../status/locked-badge'

/**
 * Long values are cut off through the data-slot that Value sets, and only where Value is a direct
 * child of the trigger. Renaming that slot or wrapping the value loses the ellipsis.
 */
const selectTriggerVariants = tv({
  base: [
    'flex w-fit max-w-full items-center justify-between gap-2 rounded-md border border-base-border bg-base-background px-3 text-sm whitespace-nowrap text-base-foreground transition-colors',
    'data-placeholder:text-base-foreground-placeholder hover:bg-base-background-hover',
    'focus-visible:border-brand-ring focus-visible:inset-ring-1 focus-visible:inset-ring-brand-ring focus-visible:outline-hidden',
    'disabled:cursor-not-allowed disabled:bg-disable-background disabled:text-disable-foreground',
    '*:data-[slot=select-value]:truncate [&_svg]:shrink-0',
    '[&_[data-slot=select-value]_svg]:mr-2 [&_[data-slot=select-value]_svg]:inline',
  ],
  variants: { size: { default: 'h-9', md: 'h-10', sm: 'h-8' } },
  defaultVariants: { size: 'default' },
})

/** A choice out of a short list, in a pop-up. */
export const Select = {
  Root: SelectPrimitive.Root,
  Trigger,
  Value,
  Content,
  Group,
  Label,
  Item,
  Separator,
}

/** The look of a select's trigger, for other triggers that stand beside one. */
export function selectTriggerClassName(className?: string): string {
  // Gives the default height, h-9. Classes passed in win over conflicting ones, so passing h-10
  // replaces it.
  return selectTriggerVariants({ className })
}

type TriggerProps = ComponentProps<typeof SelectPrimitive.Trigger> &
  VariantProps<typeof selectTriggerVariants>

function Trigger({ size = 'default', className, children, ...props }: TriggerProps) {
  return (
    <SelectPrimitive.Trigger
      data-slot="select-trigger"
      data-size={size}
      className={selectTriggerVariants({ size, className })}
      {...props}
    >
      {children}
      <SelectPrimitive.Icon asChild>
        <Icons.ChevronDown className="opacity-50" />
      </SelectPrimitive.Icon>
    </SelectPrimitive.Trigger>
  )
}

/**
 * The slot name is what the trigger's styles look for.
 */
function Value(props: ComponentProps<typeof SelectPrimitive.Value>) {
  return <SelectPrimitive.Value data-slot="select-value" {...props} />
}

/**
 * As a popper, the list is at least as wide as its trigger but never below 8rem: a trigger of 200
 * px gives 200 px, one of 80 px gives 128 px. The offset of 4 px applies to this position only;
 * aligned to the item, the list keeps the plain minimum of 8rem.
 */
function Content({
  position = 'popper',
  className,
  children,
  ...props
}: ComponentProps<typeof SelectPrimitive.Content>) {
  // The portal takes the list out of its parents, so that their overflow can't clip it.
  return (
    <SelectPrimitive.Portal>
      <SelectPrimitive.Content
        data-slot="select-content"
        position={position}
        sideOffset={4}
        className={cn(
          'relative z-50 max-h-(--radix-select-content-available-height) min-w-32 origin-(--radix-select-content-transform-origin) overflow-hidden rounded-lg border border-base-border bg-base-background text-base-foreground shadow-md',
          'animate-pop-in data-[state=closed]:animate-pop-out',
          position === 'popper' && 'min-w-[max(8rem,var(--radix-select-trigger-width))]',
          className,
        )}
        {...props}
      >
        <SelectPrimitive.ScrollUpButton data-slot="select-scroll-up-button" className={scrollButton}>
          <Icons.ChevronUp />
        </SelectPrimitive.ScrollUpButton>
        <SelectPrimitive.Viewport className="p-1">{children}</SelectPrimitive.Viewport>
        <SelectPrimitive.ScrollDownButton data-slot="select-scroll-down-button" className={scrollButton}>
          <Icons.ChevronDown />
        </SelectPrimitive.ScrollDownButton>
      </SelectPrimitive.Content>
    </SelectPrimitive.Portal>
  )
}

/**
 * Declared below its use, which works because Content reads it only when it renders, after the
 * whole module has run.
 */
const scrollButton = 'flex items-center justify-center py-1 text-base-foreground-placeholder'

function Group(props: ComponentProps<typeof SelectPrimitive.Group>) {
  return <SelectPrimitive.Group data-slot="select-group" {...props} />
}

/**
 * Must stand inside a Group: Radix throws otherwise, as it ties the label to the group as its
 * name.
 */
function Label({ className, ...props }: ComponentProps<typeof SelectPrimitive.Label>) {
  return (
    <SelectPrimitive.Label
      data-slot="select-label"
      className={cn('px-2 py-1.5 text-xs text-base-foreground-placeholder', className)}
      {...props}
    />
  )
}

function Separator({ className, ...props }: ComponentProps<typeof SelectPrimitive.Separator>) {
  return (
    <SelectPrimitive.Separator
      data-slot="select-separator"
      className={cn('-mx-1 my-1 h-px bg-base-border', className)}
      {...props}
    />
  )
}

type ItemProps = ComponentProps<typeof SelectPrimitive.Item> & {
  description?: ReactNode
  /** Announced as disabled but still choosable: the caller decides what choosing it does. */
  isLocked?: boolean
  /**
   * Without it a locked item gets neither badge nor dimmed text, but is still announced as
   * disabled.
   */
  lockedLabel?: ReactNode
}

/**
 * Only the children stand in ItemText, which Radix copies into the trigger once the item is
 * chosen. Badge and description stay outside it and so appear in the list alone.
 */
function Item({ description, isLocked = false, lockedLabel, className, children, ...props }: ItemProps) {
  // With a badge, the text's wrapper changes from flex to block, because an ellipsis doesn't work
  // on the text of a flex container. Long names then shorten and leave room for the badge.
  const hasBadge = isLocked && lockedLabel != null
  // Only the disabled prop reaches Radix and blocks choosing. A locked item merely gets
  // aria-disabled, so it can still be highlighted and chosen. When neither applies, undefined
  // leaves the attribute out.
  return (
    <SelectPrimitive.Item
      data-slot="select-item"
      aria-disabled={isLocked || props.disabled || undefined}
      className={cn(
        'relative flex min-h-8 cursor-default flex-col justify-center gap-0.5 rounded-sm py-1.5 pr-8 pl-2 text-sm outline-none select-none',
        'data-highlighted:highlight data-disabled:pointer-events-none data-disabled:text-disable-foreground',
        className,
      )}
      {...props}
    >
      <span className="flex min-w-0 items-center gap-2">
        <span className={cn('flex min-w-0 items-center gap-2', hasBadge && 'block truncate opacity-60')}>
          <SelectPrimitive.ItemText>{children}</SelectPrimitive.ItemText>
        </span>
        {hasBadge && <LockedBadge>{lockedLabel}</LockedBadge>}
      </span>
      {description != null && (
        <span
          data-slot="select-item-description"
          className="line-clamp-2 text-xs text-base-foreground-placeholder"
        >
          {description}
        </span>
      )}
      <SelectPrimitive.ItemIndicator className="absolute top-2 right-2">
        <Icons.Check />
      </SelectPrimitive.ItemIndicator>
    </SelectPrimitive.Item>
  )
}
