import type { MessageAttachment } from '@/services/assistant'
import { AttachmentChip } from './attachment-chip'
import { MessageAttachmentList } from './message-attachment-list'
import { MessageAttachments } from './message-attachments'

interface UserMessageAttachmentsProps {
  attachments: readonly MessageAttachment[]
  /** Null in a chat about the whole practice. */
  patientId: number | null
}

/** The files of a message that the clinician sent. */
export function UserMessageAttachments({ attachments, patientId }: UserMessageAttachmentsProps) {
  if (attachments.length === 0) return null
  const isAnySaved = attachments.some(({ patientFileId }) => patientFileId)
  return patientId !== null && isAnySaved ? (
    <MessageAttachments attachments={attachments} patientId={patientId} />
  ) : (
    <MessageAttachmentList attachments={attachments}>
      {({ name }) => <AttachmentChip name={name} />}
    </MessageAttachmentList>
  )
}
