import { Slot } from 'radix-ui'
import type { ComponentProps, ReactElement } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import { filledBrandLook, lockedFilledLook } from './button-looks'

const iconButtonVariants = tv({
  base: [
    'relative inline-flex shrink-0 items-center justify-center rounded-md border border-transparent print:hidden',
    'transition-colors focus-ring disabled:pointer-events-none [&_svg]:pointer-events-none [&_svg]:shrink-0',
    // A finger needs more room than the drawing takes.
    'pointer-coarse:after:absolute pointer-coarse:after:-inset-1',
  ],
  variants: {
    variant: {
      primary: filledBrandLook,
      secondary: [
        'border-brand-border bg-base-background text-brand-foreground-subtle',
        'hover:bg-base-background-hover focus-visible:bg-base-background-hover',
        'disabled:border-disable-border disabled:text-disable-foreground',
      ],
      outline: [
        'border-base-border bg-base-background text-base-foreground',
        'hover:bg-base-background-hover focus-visible:bg-base-background-hover',
        'disabled:border-disable-border disabled:text-disable-foreground',
      ],
      inverse: [
        'text-brand-foreground hover:bg-base-background-hover hover:text-base-foreground',
        'focus-visible:bg-base-background-hover focus-visible:text-base-foreground',
        'disabled:text-disable-foreground',
      ],
      tertiary: [
        'text-brand-foreground-subtle hover:bg-base-background-hover focus-visible:bg-base-background-hover',
        'aria-pressed:bg-brand-background-subtle disabled:text-disable-foreground',
      ],
    },
    size: {
      xs: 'size-6 rounded-sm [&_svg]:size-3.5',
      sm: 'size-8 [&_svg]:size-4',
      md: 'size-10 [&_svg]:size-5',
    },
    isRevealing: { true: 'group h-8 min-w-8 [&_svg]:size-4' },
    isLocked: { true: '' },
    isFlushOnMobile: { true: 'max-md:w-auto max-md:pr-0 max-md:pl-1' },
  },
  compoundVariants: [
    {
      isLocked: true,
      variant: 'primary',
      class: lockedFilledLook,
    },
    {
      isLocked: true,
      variant: 'secondary',
      class: [
        'border-disable-border text-disable-foreground hover:bg-base-background',
        'focus-visible:bg-base-background',
      ],
    },
    {
      isLocked: true,
      variant: 'tertiary',
      class: 'text-disable-foreground hover:bg-transparent focus-visible:bg-transparent',
    },
  ],
  defaultVariants: { variant: 'tertiary' },
})

export type IconButtonProps = Omit<ComponentProps<'button'>, 'children'> &
  Omit<VariantProps<typeof iconButtonVariants>, 'isRevealing' | 'isLocked'> & {
    /** An icon element: `icon={<Icons.X />}`. The button itself is named with `aria-label`. */
    icon: ReactElement
    /** Names the button and slides out beside the icon on hover, focus and touch screens. */
    revealLabel?: string
    isLocked?: boolean
    asChild?: boolean
    /** Only with `asChild`: the element that receives the button's look. */
    children?: ReactElement
  }

export function IconButton({
  icon,
  variant,
  size = 'md',
  revealLabel,
  isLocked = false,
  isFlushOnMobile,
  asChild = false,
  type = 'button',
  className,
  children,
  ...rest
}: IconButtonProps) {
  const isRevealing = revealLabel !== undefined
  const shared = {
    'data-slot': 'icon-button',
    'aria-disabled': isLocked || undefined,
    className: iconButtonVariants({
      variant,
      size: isRevealing ? undefined : size,
      isRevealing,
      isLocked,
      isFlushOnMobile,
      className,
    }),
    ...rest,
  }

  if (asChild) {
    return (
      <Slot.Root {...shared}>
        {icon}
        <Slot.Slottable>{children}</Slot.Slottable>
      </Slot.Root>
    )
  }
  return (
    <button type={type} {...shared}>
      {isRevealing ? (
        <>
          <span className="grid size-7.5 shrink-0 place-items-center">{icon}</span>
          <RevealedLabel>{revealLabel}</RevealedLabel>
        </>
      ) : (
        icon
      )}
    </button>
  )
}

function RevealedLabel({ children }: { children: string }) {
  return (
    <span
      className={[
        'max-w-0 overflow-hidden text-sm font-semibold whitespace-nowrap opacity-0',
        'transition-[max-width,padding,opacity]',
        'group-hover:max-w-32 group-hover:pr-3 group-hover:opacity-100',
        'group-focus-visible:max-w-32 group-focus-visible:pr-3 group-focus-visible:opacity-100',
        'max-sm:max-w-32 max-sm:pr-3 max-sm:opacity-100',
        'pointer-coarse:max-w-32 pointer-coarse:pr-3 pointer-coarse:opacity-100',
      ].join(' ')}
    >
      {children}
    </span>
  )
}
