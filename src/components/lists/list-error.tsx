import { Button } from '@/components/kit/actions/button'
import { FormError } from '@/components/kit/forms/form-error'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { t } from '@/i18n'

type Retry = { isRetrying: boolean; onRetry: () => void }

/** Beside a list that could not be read again, or in place of a short one. */
export const ListError = ({ text, ...retry }: Retry & { text: string }) => (
  <div className="flex flex-wrap items-center gap-3">
    <FormError role="alert" errorMessage={text} />
    <RetryButton {...retry} />
  </div>
)

/** Beside a list of which some records could not be read. */
export const UnreadableRecords = ({ count = 0 }: { count?: number }) =>
  count > 0 && <FormError role="status" errorMessage={t('common.list.unreadable', { count })} />

type ListLoadErrorProps = Retry & { title: string; description?: string }

/** In place of a list of which nothing could be read. */
export const ListLoadError = ({ title, description, ...retry }: ListLoadErrorProps) => (
  <EmptyState
    fillOnMobile
    role="alert"
    tone="danger"
    icon={Icons.AlertCircle}
    title={title}
    description={description}
    action={<RetryButton {...retry} />}
  />
)

const RetryButton = ({ isRetrying, onRetry }: Retry) => (
  <Button variant="secondary" size="sm" isLoading={isRetrying} onClick={onRetry}>
    {t('common.retry')}
  </Button>
)
