/*
 * Shows three placeholder rows, shaped like a time and a name, and tells assistive technology that
 * sessions are loading.
 */
import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'

export const AgendaSkeleton = () => (
  <div role="status" aria-busy aria-label={t('widget.sessions.loading')} className="grid gap-3 py-1">
    {[1, 2, 3].map((row) => (
      <div key={row} className="flex gap-3">
        <Skeleton className="h-3 w-12" />
        <Skeleton className="h-3 grow" />
      </div>
    ))}
  </div>
)
