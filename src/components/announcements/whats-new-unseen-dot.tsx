import { cn } from 'tailwind-variants'
import { t } from '@/i18n'

/** There are updates that the user has not looked at. */
export const WhatsNewUnseenDot = ({ className }: { className?: string }) => (
  <>
    <span aria-hidden className={cn('size-2 shrink-0 rounded-full bg-brand-ring', className)} />
    <span className="sr-only">{t('whatsNew.unseen')}</span>
  </>
)
