import type { ComponentPropsWithoutRef, ElementType } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import { SIZE } from '../foundations/size'

const iconBoxVariants = tv({
  base: 'inline-grid shrink-0 place-items-center rounded-sm',
  variants: {
    size: {
      [SIZE.X_SMALL]: 'size-4',
      [SIZE.SMALL]: 'size-5',
      [SIZE.MEDIUM]: 'size-6',
      [SIZE.LARGE]: 'size-9 rounded-md [&_svg]:size-5',
      [SIZE.X_LARGE]: 'size-10 rounded-md [&_svg]:size-5',
    },
    tone: {
      default: 'bg-disable-background text-base-foreground',
      brand: 'bg-brand-background-subtle text-brand-foreground-subtle',
      success: 'bg-success-background-subtle text-success-foreground-subtle',
      danger: 'bg-danger-background-subtle text-danger-foreground-subtle',
    },
  },
  defaultVariants: { size: SIZE.MEDIUM },
})

type IconBoxProps<Element extends ElementType> = VariantProps<typeof iconBoxVariants> & {
  as?: Element
} & Omit<ComponentPropsWithoutRef<Element>, 'as' | 'size' | 'tone'>

/** A square that holds an icon, tinted when a tone is given. */
export function IconBox<Element extends ElementType = 'div'>({
  as,
  size,
  tone,
  className,
  ...rest
}: IconBoxProps<Element>) {
  const Box: ElementType = as ?? 'div'
  return <Box className={iconBoxVariants({ size, tone, className })} {...rest} />
}
