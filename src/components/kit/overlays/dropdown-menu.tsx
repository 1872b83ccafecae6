import { DropdownMenu as MenuPrimitive, Slot } from 'radix-ui'
import { createContext, use, useRef, useState, type ComponentProps, type ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { menuCheckBoxVariants, menuContentVariants, menuItemVariants } from './dropdown-menu-variants'
import { Icons } from '../foundations/icons'
import { LockedBadge } from '../status/locked-badge'
import { SwitchIndicator } from '../forms/switch'

/** An item holds plain children, or `ItemLeading`, `ItemContent` (`ItemTitle`, `ItemDescription`), `ItemTrailing`. */
export const DropdownMenu = {
  Root,
  Portal: MenuPrimitive.Portal,
  Trigger,
  Content,
  Group,
  Item,
  CheckboxItem,
  SwitchItem,
  Label,
  Separator,
  ItemContent,
  ItemTitle,
  ItemDescription,
  ItemLeading,
  ItemTrailing,
  Sub: MenuPrimitive.Sub,
  SubTrigger,
  SubContent,
}

const ToggleContext = createContext(() => {})

type RootProps = Omit<ComponentProps<typeof MenuPrimitive.Root>, 'open' | 'defaultOpen'>

function Root({ onOpenChange, ...rest }: RootProps) {
  const [isOpen, setOpen] = useState(false)
  const change = (isOpenNext: boolean) => {
    setOpen(isOpenNext)
    onOpenChange?.(isOpenNext)
  }
  return (
    <ToggleContext value={() => change(!isOpen)}>
      <MenuPrimitive.Root open={isOpen} onOpenChange={change} {...rest} />
    </ToggleContext>
  )
}

type TriggerProps = Omit<ComponentProps<typeof MenuPrimitive.Trigger>, 'onPointerDown' | 'onClick'>

/**
 * A press of the mouse opens the menu. A finger may begin to scroll there, so for it only the click does. Screen readers
 * and voice control give a click without a press, which counts none (`detail`).
 */
function Trigger({ asChild, className, ...rest }: TriggerProps) {
  const toggle = use(ToggleContext)
  const isMouse = useRef(true)
  return (
    <MenuPrimitive.Trigger
      data-slot="dropdown-menu-trigger"
      asChild={asChild}
      className={cn(!asChild && 'rounded-md focus-ring', className)}
      onPointerDown={(event) => {
        isMouse.current = event.pointerType === 'mouse'
        if (!isMouse.current) event.preventDefault()
      }}
      onClick={({ detail }) => {
        if (!isMouse.current || detail === 0) toggle()
      }}
      {...rest}
    />
  )
}

type ContentProps = ComponentProps<typeof MenuPrimitive.Content> & {
  /** `sidebar` keeps items muted until they are pointed at, chosen or open. */
  appearance?: 'default' | 'sidebar'
  /** `default` has room for two lines, `compact` is for plain lists of actions. */
  density?: 'default' | 'compact'
}

function Content({
  appearance = 'default',
  density = 'default',
  sideOffset = 4,
  className,
  ...rest
}: ContentProps) {
  return (
    <MenuPrimitive.Portal>
      <MenuPrimitive.Content
        data-slot="dropdown-menu-content"
        data-appearance={appearance}
        data-density={density}
        sideOffset={sideOffset}
        collisionPadding={8}
        className={menuContentVariants({ className })}
        {...rest}
      />
    </MenuPrimitive.Portal>
  )
}

function Group(props: ComponentProps<typeof MenuPrimitive.Group>) {
  return <MenuPrimitive.Group data-slot="dropdown-menu-group" {...props} />
}

type ItemProps = ComponentProps<typeof MenuPrimitive.Item> & {
  /** Marks the current choice. */
  selected?: boolean
  variant?: 'default' | 'destructive'
  inset?: boolean
  /** Can be chosen, but runs `onLockedSelect` instead of `onSelect`. */
  isLocked?: boolean
  lockedLabel?: ReactNode
  onLockedSelect?: (event: Event) => void
}

function Item({
  selected = false,
  variant = 'default',
  inset = false,
  isLocked = false,
  lockedLabel,
  onLockedSelect,
  onSelect,
  disabled = false,
  className,
  children,
  ...rest
}: ItemProps) {
  return (
    <MenuPrimitive.Item
      data-slot="dropdown-menu-item"
      data-selected={selected || undefined}
      aria-current={selected || undefined}
      data-variant={variant}
      data-inset={inset || undefined}
      data-locked={isLocked || undefined}
      aria-disabled={isLocked || disabled || undefined}
      disabled={disabled}
      onSelect={isLocked ? onLockedSelect : onSelect}
      className={menuItemVariants({ variant, inset, isSelected: selected, isDisabled: disabled, className })}
      {...rest}
    >
      <Slot.Slottable>{children}</Slot.Slottable>
      {isLocked && lockedLabel && <LockedBadge>{lockedLabel}</LockedBadge>}
    </MenuPrimitive.Item>
  )
}

/**
 * A double click turns it on, and not off again. `keepDoubleClicksTogether` can't see to that: a menu also chooses where
 * it only hears a press end.
 */
const ChoiceItem = (props: ComponentProps<typeof MenuPrimitive.CheckboxItem>) => (
  <MenuPrimitive.CheckboxItem
    onClick={(event) => {
      if (event.detail > 1) event.preventDefault()
    }}
    {...props}
  />
)

function CheckboxItem({
  checked = false,
  disabled = false,
  className,
  children,
  ...rest
}: ComponentProps<typeof MenuPrimitive.CheckboxItem>) {
  const isChecked = checked !== false
  return (
    <ChoiceItem
      data-slot="dropdown-menu-checkbox-item"
      checked={checked}
      disabled={disabled}
      className={menuItemVariants({
        isSelected: isChecked,
        isDisabled: disabled,
        className: ['[&_svg.size-4]:size-3', className],
      })}
      {...rest}
    >
      <span aria-hidden className={menuCheckBoxVariants({ isChecked, isDisabled: disabled })}>
        {isChecked && <Icons.Check />}
      </span>
      {children}
    </ChoiceItem>
  )
}

type SwitchItemProps = Omit<ComponentProps<typeof MenuPrimitive.CheckboxItem>, 'checked'> & {
  checked?: boolean
}

function SwitchItem({ checked = false, disabled = false, className, children, ...rest }: SwitchItemProps) {
  return (
    <ChoiceItem
      data-slot="dropdown-menu-switch-item"
      checked={checked}
      disabled={disabled}
      className={menuItemVariants({ isDisabled: disabled, className: ['items-center', className] })}
      {...rest}
    >
      {children}
      <SwitchIndicator checked={checked} size="sm" className="ml-auto" />
    </ChoiceItem>
  )
}

type LabelProps = ComponentProps<typeof MenuPrimitive.Label> & {
  casing?: 'upper' | 'sentence'
  inset?: boolean
}

function Label({ casing = 'upper', inset = false, className, ...rest }: LabelProps) {
  return (
    <MenuPrimitive.Label
      data-slot="dropdown-menu-label"
      data-casing={casing}
      data-inset={inset || undefined}
      className={cn(
        'px-2.5 py-1.5 text-xs font-semibold text-base-foreground-muted',
        casing === 'upper' && 'tracking-wider uppercase',
        inset && 'pl-8.5',
        className,
      )}
      {...rest}
    />
  )
}

function Separator({ className, ...rest }: ComponentProps<typeof MenuPrimitive.Separator>) {
  return (
    <MenuPrimitive.Separator
      data-slot="dropdown-menu-separator"
      className={cn('-mx-1 my-1 h-px bg-base-border', className)}
      {...rest}
    />
  )
}

function ItemContent({ className, ...rest }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="dropdown-menu-item-content"
      className={cn('flex min-w-0 flex-col group-data-locked/item:opacity-60', className)}
      {...rest}
    />
  )
}

function ItemTitle(props: ComponentProps<'p'>) {
  return <p data-slot="dropdown-menu-item-title" {...props} />
}

function ItemDescription({ className, ...rest }: ComponentProps<'p'>) {
  return (
    <p
      data-slot="dropdown-menu-item-description"
      className={cn('text-sm font-normal text-base-foreground-muted', className)}
      {...rest}
    />
  )
}

const SIDE_VISUAL = [
  'inline-flex h-6 shrink-0 items-center text-base-foreground-muted group-data-[density=compact]/menu:h-5',
]

function ItemLeading({ className, ...rest }: ComponentProps<'span'>) {
  return (
    <span
      data-slot="dropdown-menu-item-leading"
      className={cn(SIDE_VISUAL, 'group-data-[appearance=sidebar]/menu:text-inherit', className)}
      {...rest}
    />
  )
}

function ItemTrailing({ className, ...rest }: ComponentProps<'span'>) {
  return (
    <span
      data-slot="dropdown-menu-item-trailing"
      className={cn(SIDE_VISUAL, 'ml-auto', className)}
      {...rest}
    />
  )
}

type SubTriggerProps = ComponentProps<typeof MenuPrimitive.SubTrigger> & { inset?: boolean }

function SubTrigger({ inset = false, disabled = false, className, children, ...rest }: SubTriggerProps) {
  return (
    <MenuPrimitive.SubTrigger
      data-slot="dropdown-menu-sub-trigger"
      data-inset={inset || undefined}
      disabled={disabled}
      className={menuItemVariants({
        inset,
        isDisabled: disabled,
        className: ['data-[state=open]:bg-base-background-hover', className],
      })}
      {...rest}
    >
      {children}
      <Icons.ChevronRight className="ml-auto self-center" />
    </MenuPrimitive.SubTrigger>
  )
}

/** A phone has no room beside the menu, so there the sub-menu lies over it. */
const MOBILE_SUB_MENU_OFFSET = -176

function SubContent({ className, ...rest }: ComponentProps<typeof MenuPrimitive.SubContent>) {
  const isMobile = useIsMobile()
  return (
    <MenuPrimitive.SubContent
      data-slot="dropdown-menu-sub-content"
      sideOffset={isMobile ? MOBILE_SUB_MENU_OFFSET : 4}
      collisionPadding={8}
      className={menuContentVariants({ isSubMenu: true, className })}
      {...rest}
    />
  )
}
