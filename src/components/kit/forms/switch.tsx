/*
 * Draws an on/off switch from one set of styles, either as a real button or as a bare picture.
 * Neither keeps state: a click reports the opposite of `checked`, and the thumb moves only when
 * the caller passes the new value back.
 */
import type { ComponentProps } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'

/**
 * The thumb's travel is the track's width less its padding and the thumb, in spacing units: 12 - 1
 * - 6 = 5 for the default size, 9 - 1 - 4 = 4 for `sm`. Change a width and its `translate-x` must
 * follow.
 */
const switchVariants = tv({
  slots: {
    track: 'inline-flex shrink-0 items-center rounded-full p-0.5 transition-colors',
    thumb: 'block rounded-full bg-base-background shadow-sm transition-transform',
  },
  variants: {
    size: {
      default: { track: 'h-7 w-12', thumb: 'size-6' },
      sm: { track: 'h-5 w-9', thumb: 'size-4' },
    },
    isOn: {
      true: { track: 'bg-brand-background' },
      false: { track: 'bg-base-border' },
    },
  },
  compoundVariants: [
    { size: 'default', isOn: true, class: { thumb: 'translate-x-5' } },
    { size: 'sm', isOn: true, class: { thumb: 'translate-x-4' } },
  ],
  defaultVariants: { size: 'default', isOn: false },
})

type SwitchSize = VariantProps<typeof switchVariants>['size']

type SwitchProps = Omit<ComponentProps<'button'>, 'type' | 'role' | 'children'> & {
  checked: boolean
  onCheckedChange: (checked: boolean) => void
  size?: SwitchSize
  /** Drawn as unavailable, but a click still reports: the caller decides what it does. */
  isLocked?: boolean
}

export function Switch({
  checked,
  onCheckedChange,
  size,
  isLocked = false,
  onClick,
  className,
  ...props
}: SwitchProps) {
  // Leaving `size` undefined falls back to the default size of the variants.
  const { track, thumb } = switchVariants({ size, isOn: checked })
  return (
    <button
      data-slot="switch"
      {...props}
      type="button"
      role="switch"
      aria-checked={checked}
      aria-disabled={isLocked || undefined}
      className={track({
        className: [
          'focus-ring disabled:cursor-not-allowed disabled:opacity-50 aria-disabled:opacity-60',
          className,
        ],
      })}
      onClick={(event) => {
        // The caller's own handler runs first, and calling `preventDefault` there does not hold
        // back the report. A native `disabled` stops both, unlike `isLocked`.
        onClick?.(event)
        onCheckedChange(!checked)
      }}
    >
      <span data-slot="switch-thumb" className={thumb()} />
    </button>
  )
}

/** The drawing of a switch, for controls that carry the state themselves. */
export function SwitchIndicator({
  checked,
  size,
  className,
}: {
  checked: boolean
  size?: SwitchSize
  className?: string
}) {
  const { track, thumb } = switchVariants({ size, isOn: checked })
  return (
    <span data-slot="switch-indicator" aria-hidden className={track({ className })}>
      <span className={thumb()} />
    </span>
  )
}
