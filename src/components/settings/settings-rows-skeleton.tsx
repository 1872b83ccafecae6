import { Card } from '@/components/kit/status/card'
import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'

/** In place of a settings page that waits for what it shows. */
export const SettingsRowsSkeleton = ({ rowCount = 3 }: { rowCount?: number }) => (
  <Card
    role="status"
    aria-busy
    aria-label={t('settings.title')}
    className="divide-y divide-base-border border border-base-border"
  >
    {Array.from({ length: rowCount }, (_, row) => (
      <div key={row} className="flex items-center justify-between gap-6 py-4 first:pt-0 last:pb-0">
        <div className="grid grow gap-2">
          <Skeleton className="h-4 w-32" />
          <Skeleton className="h-4 max-w-80" />
        </div>
        <Skeleton className="h-6 w-11 rounded-full" />
      </div>
    ))}
  </Card>
)
