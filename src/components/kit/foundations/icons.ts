import type { ReactNode, SVGProps } from 'react'

export type IconProps = SVGProps<SVGSVGElement>
export type Icon = (props: IconProps) => ReactNode

/**
 * All icons of the product: `<Icons.Check />`, or by a key held in data: `Icons[name]`. Each starts at 16 px; a size
 * class replaces that.
 */
export * as Icons from './icon-list'
