import { Button } from '@/components/kit/actions/button'
import { EmptyState } from '@/components/kit/status/empty-state'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

type PageErrorStateProps = { message: string; isRetrying?: boolean; onRetry: () => void }

/** In place of a page or list that could not be loaded. */
export const PageErrorState = ({ message, isRetrying, onRetry }: PageErrorStateProps) => (
  <div className="grid grow place-items-center p-4">
    <EmptyState
      role="alert"
      tone="danger"
      bordered={false}
      icon={Icons.AlertCircle}
      description={message}
      action={
        <Button isLoading={isRetrying} onClick={onRetry}>
          {t('visitNote.retry')}
        </Button>
      }
    />
  </div>
)
