import { Link } from '@tanstack/react-router'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { isEmptyUserMessage, type ChatMessage } from '@/services/assistant'
import { UserMessageAttachments } from '../attachments/user-message-attachments'

type UserBubbleProps = {
  message: Pick<ChatMessage, 'attachments' | 'content' | 'handoff'>
  patientId: number | null
}

/** What the clinician wrote, as it was written. */
export function UserBubble({ message, patientId }: UserBubbleProps) {
  const { attachments, content, handoff } = message
  if (isEmptyUserMessage(message)) return null
  return (
    <div data-slot="user-message" className="grid grid-cols-1 justify-items-end gap-2">
      <UserMessageAttachments attachments={attachments} patientId={patientId} />
      {content.trim() && (
        <p className="max-w-[80%] rounded-2xl bg-brand-background-subtle px-4 py-2.5 wrap-anywhere whitespace-pre-wrap">
          {content}
        </p>
      )}
      {handoff && (
        <Link
          to="/chat"
          search={{ chatId: handoff.chatId ?? undefined, patientId: handoff.patientId }}
          className="flex items-center gap-1 rounded-xs text-sm text-brand-foreground-subtle focus-ring hover:underline"
        >
          {t('chat.handoffContinued', { patient: handoff.patientName })}
          <Icons.ArrowRight aria-hidden className="size-4" />
        </Link>
      )}
    </div>
  )
}
