import { Button } from '@/components/kit/actions/button'
import { EmptyState } from '@/components/kit/status/empty-state'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

/** In place of a page that could not be loaded. */
export const PageErrorState = ({ message, onRetry }: { message: string; onRetry: () => void }) => (
  <div className="grid grow place-items-center p-4">
    <EmptyState
      role="alert"
      tone="danger"
      bordered={false}
      icon={Icons.AlertCircle}
      description={message}
      action={<Button onClick={onRetry}>{t('visitNote.retry')}</Button>}
    />
  </div>
)
