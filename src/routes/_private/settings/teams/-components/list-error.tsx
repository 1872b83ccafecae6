import { Button } from '@/components/kit/actions/button'
import { FormError } from '@/components/kit/forms/form-error'
import { t } from '@/i18n'

type ListErrorProps = { text: string; retryText?: string; isRetrying: boolean; onRetry: () => void }

/** In place of a list that could not be loaded. */
export const ListError = ({ text, retryText = t('teams.retry'), isRetrying, onRetry }: ListErrorProps) => (
  <div className="flex flex-wrap items-center gap-3 py-4">
    <FormError role="alert" errorMessage={text} />
    <Button variant="secondary" size="sm" isLoading={isRetrying} onClick={onRetry}>
      {retryText}
    </Button>
  </div>
)
