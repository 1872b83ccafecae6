import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'

const LINE_WIDTHS = ['w-full', 'w-11/12', 'w-full', 'w-4/5', 'w-2/5']

/** Holds the place of a conversation that is loading. */
export const ChatThreadSkeleton = () => (
  <div data-slot="chat-thread-skeleton" role="status" className="grid gap-8">
    <span className="sr-only">{t('chat.loadingChat')}</span>
    <Skeleton aria-hidden className="h-11 w-1/2 max-w-96 justify-self-end rounded-2xl" />
    <div aria-hidden className="grid gap-3">
      {LINE_WIDTHS.map((width, line) => (
        <Skeleton key={line} className={`h-3 ${width}`} />
      ))}
    </div>
  </div>
)
