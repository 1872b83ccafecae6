import { cn } from 'tailwind-variants'
import { t } from '@/i18n'

export const GuestPanelTitle = ({ className }: { className: string }) => (
  <p className={cn('relative font-source-serif tracking-tight text-balance italic', className)}>
    {t('guestPanel.title')}
  </p>
)
