import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { useRateLimitAutoRetry } from './use-rate-limit-auto-retry'

interface ChatListErrorProps {
  error: unknown
  onRetry: () => void
}

/** Stands in its list also without an error: it remembers that it has asked again by itself. */
export function ChatListError({ error, onRetry }: ChatListErrorProps) {
  const willRetry = useRateLimitAutoRetry(error, onRetry)
  if (!error) return null
  return (
    <div role="alert" className="grid justify-items-start px-2.5 py-1 text-xs text-base-foreground-muted">
      {t(willRetry ? 'sidebar.chatsRateLimited' : 'sidebar.chatsLoadFailed')}
      <Button variant="tertiary" size="flush" className="text-xs" onClick={onRetry}>
        {t('sidebar.retryChats')}
      </Button>
    </div>
  )
}
