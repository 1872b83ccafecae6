import { cn } from 'tailwind-variants'
import type { Answer } from '@/services/assistant'
import { BlockFileCard } from '../blocks/block-file-card'

type MessageFilesProps = { files: Answer['files']; chatId: number | null; className?: string }

/** The files of an answer that none of its blocks shows. */
export const MessageFiles = ({ files, chatId, className }: MessageFilesProps) => (
  <div data-slot="message-files" className={cn('grid gap-2', className)}>
    {files.map(({ id, name, mimeType, size }) => (
      <BlockFileCard key={id} chatId={chatId} file_id={id} name={name} mime_type={mimeType} size={size} />
    ))}
  </div>
)
