/*
 * Draws a text input with optional content inside its start and end. The wrapper positions that
 * content over the input, and the variants add padding so that typed text doesn't run beneath it.
 * Remaining props go to the input element itself, which is how the id, value and aria attributes
 * from a form field reach it.
 */
import type { ComponentProps, ReactNode } from 'react'
import { cn, tv, type VariantProps } from 'tailwind-variants'

/**
 * The two empty variants add no classes themselves; they exist so that the compound variants can
 * match them together with a size. At size md with content on the left, pl-10 replaces the left
 * half of px-3, giving 2.5rem on the left and still 0.75rem on the right.
 */
const inputVariants = tv({
  base: [
    'w-full min-w-0 rounded-md border border-base-border bg-base-background px-3 text-base-foreground transition-colors',
    'placeholder:text-base-foreground-placeholder read-only:bg-disable-background',
    'focus-visible:border-brand-ring focus-visible:inset-ring-1 focus-visible:inset-ring-brand-ring focus-visible:outline-hidden',
    'aria-invalid:border-danger-ring aria-invalid:inset-ring-1 aria-invalid:inset-ring-danger-ring',
    'disabled:cursor-not-allowed disabled:bg-disable-background disabled:text-disable-foreground',
  ],
  variants: {
    size: {
      xs: 'min-h-8 text-base md:text-sm',
      sm: 'min-h-9 text-base md:text-sm',
      md: 'min-h-12 text-base',
      lg: 'min-h-14 text-base',
      xl: 'min-h-16 text-lg',
    },
    hasLeft: { true: '' },
    hasRight: { true: '' },
  },
  compoundVariants: [
    { hasLeft: true, size: 'xs', class: 'pl-8' },
    { hasLeft: true, size: 'sm', class: 'pl-9' },
    { hasLeft: true, size: ['md', 'lg'], class: 'pl-10' },
    { hasLeft: true, size: 'xl', class: 'pl-11' },
    { hasRight: true, size: 'xs', class: 'pr-8' },
    { hasRight: true, size: 'sm', class: 'pr-9' },
    { hasRight: true, size: ['md', 'lg'], class: 'pr-10' },
    { hasRight: true, size: 'xl', class: 'pr-11' },
  ],
  defaultVariants: { size: 'md' },
})

/**
 * The native size attribute, a width in characters, is left out because the same name chooses the
 * height and text size here.
 */
type InputProps = Omit<ComponentProps<'input'>, 'size'> & {
  size?: VariantProps<typeof inputVariants>['size']
  /** Shown inside the field at its start, out of the pointer's way: an icon. */
  left?: ReactNode
  /** Shown inside the field at its end: an icon button. */
  right?: ReactNode
  /**
   * Goes to the outermost element, for width and layout, while className goes to the input.
   */
  containerClassName?: string
}

/** Most fields are about patients, and the browser would offer what was typed there to whoever types next. */
export function Input({
  size,
  left,
  right,
  className,
  containerClassName,
  autoComplete = 'off',
  ...props
}: InputProps) {
  // Only null and undefined count as no content. A false from a condition would still reserve the
  // padding and render an empty span.
  return (
    <div data-slot="input" className={cn('flex w-full flex-col gap-1', containerClassName)}>
      <div data-slot="input-wrapper" className="relative flex items-center">
        {left != null && (
          <span
            data-slot="input-left"
            className="pointer-events-none absolute left-2 flex items-center text-base-foreground-placeholder"
          >
            {left}
          </span>
        )}
        <input
          data-slot="input-field"
          className={inputVariants({ size, hasLeft: left != null, hasRight: right != null, className })}
          autoComplete={autoComplete}
          {...props}
        />
        {right != null && (
          <span data-slot="input-right" className="absolute right-2 flex items-center">
            {right}
          </span>
        )}
      </div>
    </div>
  )
}
