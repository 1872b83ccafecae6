import type { ReactNode } from 'react'
import type { MessageAttachment } from '@/services/assistant'
import { MessageAttachmentPile } from './attachment-chip'
import { useAttachmentPile } from './use-attachment-pile'

interface MessageAttachmentListProps {
  attachments: readonly MessageAttachment[]
  pileLabel?: string
  /** Not folded away with the others: its chip says what the clinician has to know. */
  isOutstanding?: (attachment: MessageAttachment) => boolean
  children: (attachment: MessageAttachment) => ReactNode
}

/** The files of a sent message, above its text. */
export function MessageAttachmentList({
  attachments,
  pileLabel,
  isOutstanding,
  children,
}: MessageAttachmentListProps) {
  const { isPiled, isExpanded, showsItems, toggle } = useAttachmentPile(attachments.length)
  return (
    <ul data-slot="message-attachments" className="ph-no-capture flex w-full flex-wrap justify-end gap-1.5">
      {isPiled && (
        <li className="max-w-full">
          <MessageAttachmentPile
            count={attachments.length}
            label={pileLabel}
            isExpanded={isExpanded}
            onToggle={toggle}
          />
        </li>
      )}
      {attachments.map(
        (attachment, index) =>
          (showsItems || isOutstanding?.(attachment)) && (
            <li key={`${attachment.name}-${index}`} className="max-w-full">
              {children(attachment)}
            </li>
          ),
      )}
    </ul>
  )
}
