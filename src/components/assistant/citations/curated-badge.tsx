import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

/** Marks a page of the medical sources that were chosen by hand. */
export const CuratedBadge = () => (
  <span className="inline-flex shrink-0 items-center gap-1 text-xs text-success-foreground-subtle">
    <Icons.ShieldCheck aria-hidden className="size-3" />
    {t('chat.webSources.curated')}
  </span>
)
