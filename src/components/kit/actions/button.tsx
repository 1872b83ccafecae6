import { Slot } from 'radix-ui'
import type { ComponentProps, ReactElement } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import { filledBrandLook, lockedFilledLook } from './button-looks'
import { Icons } from '../foundations/icons'

export const buttonVariants = tv({
  base: [
    'inline-flex shrink-0 items-center justify-center gap-2 rounded-md border border-transparent',
    'font-semibold whitespace-nowrap transition-colors focus-ring',
    'max-md:max-w-full max-md:text-center max-md:whitespace-normal',
    'disabled:pointer-events-none [&_svg]:pointer-events-none [&_svg]:size-4 [&_svg]:shrink-0',
  ],
  variants: {
    variant: {
      primary: filledBrandLook,
      secondary: [
        'border-base-border bg-base-background text-brand-foreground-subtle',
        'hover:bg-base-background-hover focus-visible:bg-base-background-hover',
        'disabled:border-disable-border disabled:text-disable-foreground',
      ],
      tertiary: [
        'text-brand-foreground-subtle underline-offset-4',
        'hover:bg-base-background-hover hover:underline',
        'focus-visible:bg-base-background-hover focus-visible:underline',
        'disabled:text-disable-foreground',
      ],
      danger: [
        'bg-danger-background text-danger-foreground focus-visible:outline-danger-ring',
        'hover:bg-danger-background-hover focus-visible:bg-danger-background-hover',
        'disabled:bg-disable-background disabled:text-disable-foreground',
      ],
      chip: [
        'rounded-full border-base-border bg-base-background font-medium text-base-foreground',
        'hover:bg-base-background-hover focus-visible:bg-base-background-hover',
        'aria-pressed:border-brand-border aria-pressed:bg-brand-background-subtle',
        'aria-pressed:text-brand-foreground-subtle',
        'disabled:border-disable-border disabled:bg-disable-background disabled:text-disable-foreground',
      ],
      option: [
        'justify-start text-left font-normal whitespace-normal text-base-foreground max-md:text-left',
        'hover:bg-base-background-hover focus-visible:bg-base-background-hover',
        'aria-selected:border-brand-border aria-selected:bg-brand-background-subtle',
        'disabled:text-disable-foreground',
      ],
      card: [
        'max-w-full justify-start rounded-xl border-base-border bg-base-background text-left font-medium',
        'whitespace-normal text-base-foreground max-md:text-left',
        'hover:bg-base-background-hover focus-visible:bg-base-background-hover',
        'disabled:border-disable-border disabled:bg-disable-background disabled:text-disable-foreground',
      ],
      dangerTertiary: [
        'text-danger-foreground-subtle underline-offset-4 hover:underline focus-visible:underline',
        'disabled:text-disable-foreground disabled:no-underline',
      ],
    },
    size: {
      xs: 'h-8 min-w-18 px-3 text-sm max-md:h-auto max-md:min-h-8 max-md:py-1',
      sm: 'h-8 min-w-19.5 px-3 text-sm max-md:h-auto max-md:min-h-8 max-md:py-1',
      md: 'h-10 min-w-21 px-4 text-base max-md:h-auto max-md:min-h-10 max-md:py-1',
      lg: [
        'h-12 min-w-24 px-5 text-base',
        'max-md:h-auto max-md:min-h-10 max-md:min-w-21 max-md:px-4 max-md:py-1',
      ],
      xl: [
        'h-16 min-w-30.5 px-6 text-lg',
        'max-md:h-auto max-md:min-h-10 max-md:min-w-21 max-md:px-4 max-md:py-1 max-md:text-base',
      ],
      icon: 'size-10',
      flush: 'h-8 px-0 text-sm',
      inline: 'h-auto border-0 align-baseline text-sm',
    },
    isIconOnly: { true: 'min-w-0 px-0 max-md:min-w-0 max-md:px-0 max-md:py-0' },
    isLocked: { true: '' },
  },
  compoundVariants: [
    {
      // Those within a line, chips, options and cards also say something. One that shows a value is printed by its own class.
      variant: ['primary', 'secondary', 'tertiary', 'danger', 'dangerTertiary'],
      size: ['xs', 'sm', 'md', 'lg', 'xl', 'icon', 'flush'],
      class: 'print:hidden',
    },
    { isIconOnly: true, size: ['xs', 'sm'], class: 'w-8' },
    { isIconOnly: true, size: 'md', class: 'w-10' },
    { isIconOnly: true, size: 'lg', class: 'w-12 max-md:w-10' },
    { isIconOnly: true, size: 'xl', class: 'w-16 max-md:w-10' },
    { variant: 'chip', class: 'min-w-0 max-md:min-w-0' },
    { variant: 'chip', size: 'sm', class: 'h-auto min-h-8 max-w-full py-1 whitespace-normal' },
    { variant: 'option', class: 'h-auto py-1' },
    { variant: 'option', size: ['xs', 'sm'], class: 'min-h-8' },
    { variant: 'option', size: 'md', class: 'min-h-10' },
    { variant: 'option', size: 'lg', class: 'min-h-12' },
    { variant: 'option', size: 'xl', class: 'min-h-16' },
    { variant: 'card', class: 'h-auto min-w-0 px-3 py-2 text-sm max-md:min-w-0 max-md:px-3 max-md:py-2' },
    {
      variant: 'tertiary',
      size: ['flush', 'inline'],
      class: 'hover:bg-transparent focus-visible:bg-transparent',
    },
    {
      isLocked: true,
      variant: ['primary', 'danger'],
      class: lockedFilledLook,
    },
    {
      isLocked: true,
      variant: ['secondary', 'chip'],
      class: [
        'border-disable-border bg-base-background text-disable-foreground',
        'hover:bg-base-background focus-visible:bg-base-background',
      ],
    },
    {
      isLocked: true,
      variant: ['tertiary', 'dangerTertiary'],
      class: [
        'text-disable-foreground hover:bg-transparent hover:no-underline',
        'focus-visible:bg-transparent focus-visible:no-underline',
      ],
    },
  ],
  defaultVariants: { variant: 'primary', size: 'md' },
})

export type ButtonVariant = NonNullable<VariantProps<typeof buttonVariants>['variant']>

export type ButtonProps = ComponentProps<'button'> &
  Omit<VariantProps<typeof buttonVariants>, 'isIconOnly' | 'isLocked'> & {
    /** An icon element: `PrefixIcon={<Icons.Plus />}`. */
    PrefixIcon?: ReactElement
    SuffixIcon?: ReactElement
    isLoading?: boolean
    /** Unavailable now, yet still focusable, so that a tooltip can say why. The caller withholds its action. */
    isLocked?: boolean
    /** Give the button's look to the one child element, for example a link. */
    asChild?: boolean
  }

export function Button({
  variant,
  size,
  PrefixIcon,
  SuffixIcon,
  isLoading = false,
  isLocked = false,
  asChild = false,
  disabled = false,
  type = 'button',
  className,
  children,
  ...rest
}: ButtonProps) {
  const isIconOnly = Boolean(PrefixIcon ?? SuffixIcon) && !children
  const shared = {
    'data-slot': 'button',
    'aria-disabled': isLocked || undefined,
    className: buttonVariants({ variant, size, isIconOnly, isLocked, className }),
    ...rest,
  }
  const leading = isLoading ? (
    <Icons.LoaderCircle className="animate-spin" />
  ) : isLocked ? (
    <Icons.Lock />
  ) : (
    PrefixIcon
  )

  if (asChild) {
    return (
      <Slot.Root {...shared}>
        {leading}
        <Slot.Slottable>{children}</Slot.Slottable>
        {SuffixIcon}
      </Slot.Root>
    )
  }
  return (
    <button type={type} disabled={disabled || isLoading} {...shared}>
      {leading}
      {children}
      {SuffixIcon}
    </button>
  )
}
