import { Button } from '@/components/kit/actions/button'
import { t, type TextKey } from '@/i18n'

export const HistoryLoading = ({ text }: { text: TextKey }) => (
  <p role="status" className="py-8 text-center text-sm text-base-foreground-placeholder">
    {t(text)}
  </p>
)

export const HistoryError = ({ text, onRetry }: { text: TextKey; onRetry?: () => void }) => (
  <div
    role="alert"
    className="flex items-center justify-center gap-3 py-4 text-sm text-danger-foreground-subtle"
  >
    {t(text)}
    {onRetry && (
      <Button variant="secondary" size="sm" onClick={onRetry}>
        {t('noteAnnotations.retry')}
      </Button>
    )}
  </div>
)
