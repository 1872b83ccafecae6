import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

export const GenerativeUiFallback = () => (
  <p
    data-slot="generative-ui-fallback"
    className="flex items-center gap-1.5 text-sm text-base-foreground-muted italic"
  >
    <Icons.Info aria-hidden className="size-4 shrink-0" />
    {t('chat.generativeUi.fallback')}
  </p>
)
