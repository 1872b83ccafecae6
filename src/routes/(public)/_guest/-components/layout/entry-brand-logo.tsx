import { ProductLogo } from '@/components/kit/foundations/product-logo'
import type { EntryBrand } from './entry-brands'

/** `height` is the product logo's; a brand's own logo keeps its size. */
export const EntryBrandLogo = ({ brand, height }: { brand?: EntryBrand; height: number }) =>
  brand ? (
    <img
      src={brand.logoSrc}
      alt={brand.name}
      className="relative h-12 w-fit mix-blend-multiply dark:mix-blend-screen dark:hue-rotate-180 dark:invert"
    />
  ) : (
    <ProductLogo height={height} className="relative w-fit" />
  )
