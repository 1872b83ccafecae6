import { Button } from '@/components/kit/button'
import { EmptyState } from '@/components/kit/empty-state'
import { Icons } from '@/components/kit/icons'
import { Skeleton } from '@/components/kit/skeleton'
import { t } from '@/i18n'

export const SessionSkeleton = () => (
  <div aria-hidden className="mx-auto flex w-full max-w-5xl flex-col gap-6 p-4 sm:p-8">
    <div className="grid gap-2">
      <Skeleton className="h-8 w-64 max-w-full" />
      <Skeleton className="h-4 w-40" />
    </div>
    <Skeleton className="h-14" />
    <Skeleton className="h-40" />
    <Skeleton className="h-56" />
  </div>
)

export const SessionLoadError = ({ onRetry }: { onRetry: () => void }) => (
  <div className="grid grow place-items-center p-4">
    <EmptyState
      role="alert"
      tone="danger"
      bordered={false}
      icon={Icons.AlertCircle}
      description={t('visitNote.loadError')}
      action={<Button onClick={onRetry}>{t('visitNote.retry')}</Button>}
    />
  </div>
)
