import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'

/** In place of a settings page that waits for what it shows. */
export const SettingsRowsSkeleton = ({ rowCount = 3 }: { rowCount?: number }) => (
  <div role="status" aria-busy aria-label={t('settings.title')} className="grid gap-4">
    {Array.from({ length: rowCount }, (_, row) => (
      <Skeleton key={row} className="h-20 rounded-xl" />
    ))}
  </div>
)
