import type { ReactNode } from 'react'
import { FileTypeBadge } from '@/components/file-viewer/file-type-badge'
import type { BlockProps } from '@/services/assistant'
import { fileKindLabel, fileSizeText } from '../file-facts'
import { DownloadFileButton } from './download-file-button'

export type FileCardProps = BlockProps<'FileCard'> & {
  /** Null for a chat that is yet to be made. */
  chatId: number | null
}

type FileCardFrameProps = FileCardProps & {
  isGone?: boolean
  /** Buttons around the download. */
  fullScreenButton?: ReactNode
  previewToggle?: ReactNode
  children?: ReactNode
}

export const FileCardFrame = ({
  chatId,
  file_id: fileId,
  name,
  mime_type: mimeType,
  size,
  isGone = false,
  fullScreenButton,
  previewToggle,
  children,
}: FileCardFrameProps) => (
  <div
    data-slot="generative-ui-block"
    className="ph-no-capture overflow-hidden rounded-lg border border-base-border bg-base-background"
  >
    <div className="flex items-center gap-3 p-3">
      <FileTypeBadge name={name} mimeType={mimeType} className="size-10" />
      <div className="min-w-0 grow">
        <p title={name} className="truncate text-sm font-semibold">
          {name}
        </p>
        <p className="text-xs text-base-foreground-muted">
          {fileKindLabel(name, mimeType)} · {fileSizeText(size)}
        </p>
      </div>
      <div className="flex shrink-0 items-center">
        {fullScreenButton}
        <DownloadFileButton chatId={chatId} fileId={fileId} name={name} isGone={isGone} />
        {previewToggle}
      </div>
    </div>
    {children}
  </div>
)
