import type { ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { Icons } from '../foundations/icons'

/** Whether something came to nothing, was stopped, or reached its limit. */
const ICON_BY_TONE = { failed: Icons.AlertCircle, stopped: Icons.CirclePause, bounded: Icons.Info }

type MessageNoticeProps = {
  tone?: keyof typeof ICON_BY_TONE
  children: ReactNode
  /** What can be done about it. */
  action?: ReactNode
}

/** Says in the flow of a page how something ended. */
export function MessageNotice({ tone = 'failed', children, action }: MessageNoticeProps) {
  const NoticeIcon = ICON_BY_TONE[tone]
  const hasFailed = tone === 'failed'
  return (
    <div
      data-slot="message-notice"
      data-tone={tone}
      className={cn(
        'flex flex-wrap items-center gap-x-4 gap-y-3 rounded-md border-l-3 bg-base-background-muted px-4 py-3',
        hasFailed ? 'border-danger-background' : 'border-base-border',
      )}
    >
      <NoticeIcon
        aria-hidden
        className={cn(
          'size-5 shrink-0',
          hasFailed ? 'text-danger-foreground-subtle' : 'text-base-foreground-muted',
        )}
      />
      <p role={hasFailed ? 'alert' : 'status'} className="min-w-48 flex-1 text-sm">
        {children}
      </p>
      {action && <div className="flex flex-wrap gap-2">{action}</div>}
    </div>
  )
}
