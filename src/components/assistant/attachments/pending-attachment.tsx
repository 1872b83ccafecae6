import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { UploadStageLabel } from '@/components/patient-files/upload-stage-label'
import { t } from '@/i18n'
import type { ChatAttachmentItem } from '@/services/assistant'
import { isRetryableUploadError } from '@/services/file-upload'
import { AttachmentChipFrame } from './attachment-chip-frame'
import { pendingUploadStage } from './pending-upload-stage'

interface PendingAttachmentProps {
  item: ChatAttachmentItem
  onRemove: (localId: string) => void
  onRetry?: (localId: string) => void
}

/** A file that waits for its message. */
export function PendingAttachment({ item, onRemove, onRetry }: PendingAttachmentProps) {
  const { localId, name, status, error } = item
  const stage = pendingUploadStage(item)
  const isFailed = status === 'error'
  return (
    <AttachmentChipFrame
      data-slot="pending-attachment"
      data-status={status}
      title={name}
      fileName={name}
      isFailed={isFailed}
      actions={
        <>
          {isFailed && onRetry && isRetryableUploadError(error) && (
            <IconButton
              size="xs"
              icon={<Icons.RotateCcw />}
              aria-label={t('patientFiles.actions.retryUpload', { name })}
              onClick={() => onRetry(localId)}
            />
          )}
          <IconButton
            size="xs"
            icon={<Icons.X />}
            aria-label={t('chat.attachments.remove', { name })}
            onClick={() => onRemove(localId)}
          />
        </>
      }
    >
      <span className="truncate font-medium">{name}</span>
      {stage && <UploadStageLabel {...stage} />}
    </AttachmentChipFrame>
  )
}
