import { isPreviewableFile, type ViewerFile } from '@/components/file-viewer/viewer-file'
import { ViewerFileContent } from '@/components/file-viewer/viewer-file-content'
import type { BlockProps } from '@/services/assistant'
import { FileCardFrame } from './file-card/file-card-frame'
import { PreviewedFileCard } from './file-card/previewed-file-card'

type BlockFileCardProps = BlockProps<'FileCard'> & { chatId: number | null }

/** A file that the assistant wrote, to be looked at and kept. */
export function BlockFileCard(card: BlockFileCardProps) {
  const { chatId, file_id: fileId, name, mime_type: mimeType } = card
  if (chatId === null || !isPreviewableFile({ name, mimeType })) return <FileCardFrame {...card} />
  const file: ViewerFile = { name, mimeType, source: { kind: 'chat', chatId, fileId } }
  return (
    <ViewerFileContent
      file={file}
      render={(query) => <PreviewedFileCard card={card} file={file} query={query} />}
    />
  )
}
