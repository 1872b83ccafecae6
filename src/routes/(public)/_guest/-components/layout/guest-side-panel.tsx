import { useState } from 'react'
import { cn } from 'tailwind-variants'
import { GuestBackdropLines } from '@/components/frame/guest-backdrop-lines'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { getEntryBrandSurfaceClass, type EntryBrand } from './entry-brands'
import { EntryBrandLogo } from './entry-brand-logo'
import { GuestConnectionsList } from './guest-connections-list'
import { GuestPanelCloser } from './guest-panel-closer'
import { GuestPanelTitle } from './guest-panel-title'

const START_DELAY_MS = 1_200

export function GuestSidePanel({ brand }: { brand?: EntryBrand }) {
  const [isListComplete, setIsListComplete] = useState(false)
  return (
    <section aria-label={t('guestPanel.regionLabel')} className="w-1/2 p-3 pl-0">
      <div
        className={cn(
          'relative flex h-full flex-col items-center overflow-hidden rounded-[2rem] border border-base-border p-8',
          getEntryBrandSurfaceClass(brand),
        )}
      >
        <GuestBackdropLines isDrawn />
        <div className="relative my-auto flex w-full max-w-md flex-col gap-8 [@media(max-height:42rem)]:gap-5">
          <EntryBrandLogo brand={brand} height={40} />
          <GuestPanelTitle className="text-[2.5rem] leading-[1.15] [@media(max-height:42rem)]:text-3xl" />
          <GuestConnectionsList startDelayMs={START_DELAY_MS} onFinish={() => setIsListComplete(true)} />
          <GuestPanelCloser brand={brand} isRevealed={isListComplete} />
        </div>
        <p className="relative flex w-full max-w-md items-start gap-2 text-sm text-base-foreground-muted">
          <Icons.ShieldCheck aria-hidden className="mt-0.5 shrink-0" />
          {t('guestPanel.trust')}
        </p>
      </div>
    </section>
  )
}
