import { t } from '@/i18n'

/** Stands under the composer of a chat that has begun. */
export const ChatDisclaimer = () => (
  <p data-slot="chat-disclaimer" className="text-center text-xs text-base-foreground-muted">
    {t('chat.disclaimer')}
  </p>
)
