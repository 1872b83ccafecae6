/*
 * Shows the product's logo as an image, picking the file by variant and theme.
 */
import type { ComponentProps } from 'react'
import { useIsDark } from './use-is-dark'

type ProductLogoProps = Pick<ComponentProps<'img'>, 'className' | 'height' | 'width' | 'alt'> & {
  variant?: 'mark'
}

/** Pass an empty `alt` where a title beside it already names the product. */
export function ProductLogo({ variant, height, width, alt = 'Halvend', className }: ProductLogoProps) {
  const isDark = useIsDark()
  // Without a variant the full logo is used: `logo-white` in the dark theme, `logo-dark`
  // otherwise. `mark` gives `logo-mark-light` or `logo-mark`.
  const file =
    variant === 'mark' ? (isDark ? 'logo-mark-light' : 'logo-mark') : isDark ? 'logo-white' : 'logo-dark'
  return (
    <img
      src={`${import.meta.env.BASE_URL}${file}.svg`}
      alt={alt}
      draggable={false}
      className={className}
      style={{ height, width }}
    />
  )
}
