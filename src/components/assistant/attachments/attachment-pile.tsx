import { UploadStageLabel } from '@/components/patient-files/upload-stage-label'
import { t } from '@/i18n'
import type { ChatAttachmentItem } from '@/services/assistant'
import { AttachmentChipFrame } from './attachment-chip-frame'
import { PileToggle } from './pile-toggle'

interface AttachmentPileProps {
  items: readonly ChatAttachmentItem[]
  isExpanded: boolean
  onToggle: () => void
}

/** Sums up many files. */
export function AttachmentPile({ items, isExpanded, onToggle }: AttachmentPileProps) {
  const done = items.filter(({ status }) => status === 'done')
  const failed = items.filter(({ status }) => status === 'error').length
  const pages = done.reduce((sum, { pageEstimate = 0 }) => sum + pageEstimate, 0)
  const isUploading = done.length + failed < items.length
  const uploading = t('chat.attachments.pileUploading', { done: done.length, total: items.length })
  return (
    <AttachmentChipFrame
      data-slot="attachment-pile"
      isFailed={failed > 0 && !isUploading}
      actions={<PileToggle isExpanded={isExpanded} onToggle={onToggle} />}
    >
      <span className="truncate font-medium">{t('chat.attachments.pileCount', { count: items.length })}</span>
      {isUploading && <UploadStageLabel label={uploading} isFailed={false} />}
      {!isUploading && pages > 0 && (
        <span className="text-xs text-base-foreground-muted">
          {t('chat.attachments.pilePages', { count: pages })}
        </span>
      )}
      {failed > 0 && (
        <UploadStageLabel label={t('chat.attachments.pileFailed', { count: failed })} isFailed />
      )}
    </AttachmentChipFrame>
  )
}
