import { cn } from 'tailwind-variants'
import { RichText, t } from '@/i18n'
import type { EntryBrand } from './entry-brands'

type GuestPanelCloserProps = { brand?: EntryBrand; isRevealed?: boolean; className?: string }

/** The last word of the presentation. */
export function GuestPanelCloser({ brand, isRevealed = true, className }: GuestPanelCloserProps) {
  return (
    <p className={cn('relative text-lg text-pretty', className)}>
      {brand ? (
        <span
          className={cn(
            'font-source-serif italic transition-opacity duration-500',
            !isRevealed && 'opacity-0',
          )}
        >
          <RichText
            textKey="guestPanel.entryBrandCloser"
            values={{ brand: brand.name }}
            tags={{ bold: (run) => <strong>{run}</strong> }}
          />
        </span>
      ) : (
        <GuestClaimHeading isRevealed={isRevealed} />
      )}
    </p>
  )
}

/** Types itself in from left to right. */
const GuestClaimHeading = ({ isRevealed }: { isRevealed: boolean }) => (
  <span
    className={cn(
      'inline-block transition-[clip-path] duration-[1200ms] ease-out [clip-path:inset(0)]',
      !isRevealed && '[clip-path:inset(0_100%_0_0)]',
    )}
  >
    {t('guestPanel.claimFirst')} <strong className="font-semibold">{t('guestPanel.claimSecond')}</strong>
  </span>
)
