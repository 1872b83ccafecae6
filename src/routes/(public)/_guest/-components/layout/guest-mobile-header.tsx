import { cn } from 'tailwind-variants'
import { GuestBackdropLines } from '@/components/frame/guest-backdrop-lines'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import type { EntryBrand } from './entry-brands'
import { EntryBrandLogo } from './entry-brand-logo'
import { GuestPanelTitle } from './guest-panel-title'

/** The sheet with the page's content reaches into the space below the title. */
export const GuestMobileHeader = ({ brand }: { brand?: EntryBrand }) => (
  <header
    className={cn(
      'relative flex shrink-0 flex-col items-center gap-4 overflow-hidden px-6 pb-16 text-center',
      IS_DESKTOP_APP ? 'pt-14' : 'pt-8',
    )}
  >
    <GuestBackdropLines isDrawn />
    <EntryBrandLogo brand={brand} height={32} />
    <GuestPanelTitle className="text-2xl" />
  </header>
)
