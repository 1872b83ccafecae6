import type { ReactNode } from 'react'
import type { MessageAttachment } from '@/services/assistant'
import { MessageAttachmentPile } from './attachment-chip'
import { useAttachmentPile } from './use-attachment-pile'

interface MessageAttachmentListProps {
  attachments: readonly MessageAttachment[]
  pileLabel?: string
  children: (attachment: MessageAttachment) => ReactNode
}

/** The files of a sent message, above its text. */
export function MessageAttachmentList({ attachments, pileLabel, children }: MessageAttachmentListProps) {
  const { isPiled, isExpanded, showsItems, toggle } = useAttachmentPile(attachments.length)
  return (
    <ul data-slot="message-attachments" className="ph-no-capture flex flex-wrap justify-end gap-1.5">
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
      {showsItems &&
        attachments.map((attachment, index) => (
          <li key={`${attachment.name}-${index}`} className="max-w-full">
            {children(attachment)}
          </li>
        ))}
    </ul>
  )
}
