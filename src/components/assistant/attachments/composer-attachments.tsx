import type { ChatAttachmentItem } from '@/services/assistant'
import { AttachmentPile } from './attachment-pile'
import { PendingAttachment } from './pending-attachment'
import { useAttachmentPile } from './use-attachment-pile'

interface ComposerAttachmentsProps {
  items: readonly ChatAttachmentItem[]
  onRemove: (localId: string) => void
  /** Without it nothing is uploaded yet, so nothing can fail. */
  onRetry?: (localId: string) => void
}

/** The files of a message that is being written, for the composer's row of attachments. */
export function ComposerAttachments({ items, onRemove, onRetry }: ComposerAttachmentsProps) {
  const { isPiled, isExpanded, showsItems, toggle } = useAttachmentPile(items.length)
  if (items.length === 0) return null
  return (
    <div className="ph-no-capture contents">
      {isPiled && <AttachmentPile items={items} isExpanded={isExpanded} onToggle={toggle} />}
      {showsItems &&
        items.map((item) => (
          <PendingAttachment key={item.localId} item={item} onRemove={onRemove} onRetry={onRetry} />
        ))}
    </div>
  )
}
