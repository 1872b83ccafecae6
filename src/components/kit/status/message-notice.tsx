import type { ReactNode } from 'react'
import { Icons } from '../foundations/icons'

type MessageNoticeProps = {
  children: ReactNode
  /** What can be done about it. */
  action?: ReactNode
}

/** Says in the flow of a page that something came to nothing. */
export const MessageNotice = ({ children, action }: MessageNoticeProps) => (
  <div
    data-slot="message-notice"
    data-tone="failed"
    className="flex flex-wrap items-center gap-x-4 gap-y-3 rounded-md border-l-3 border-danger-background bg-base-background-muted px-4 py-3"
  >
    <Icons.AlertCircle aria-hidden className="size-5 shrink-0 text-danger-foreground-subtle" />
    <p role="alert" className="min-w-48 flex-1 text-sm">
      {children}
    </p>
    {action && <div className="flex flex-wrap gap-2">{action}</div>}
  </div>
)
