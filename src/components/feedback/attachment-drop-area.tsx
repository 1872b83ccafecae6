import { ErrorCode } from 'react-dropzone'
import { FileDropzone } from '@/components/kit/files/file-dropzone'
import { Icons } from '@/components/kit/foundations/icons'
import { t, type TextKey } from '@/i18n'
import { FEEDBACK_ATTACHMENT_MAX_BYTES, FEEDBACK_ATTACHMENT_TYPES } from '@/services/feedback'

type AttachmentDropAreaProps = { onAttach: (file: File) => void; onRefuse: (problem: TextKey) => void }

export const AttachmentDropArea = ({ onAttach, onRefuse }: AttachmentDropAreaProps) => (
  <FileDropzone.Root
    accept={FEEDBACK_ATTACHMENT_TYPES}
    maxFiles={1}
    maxSize={FEEDBACK_ATTACHMENT_MAX_BYTES}
    onFilesChange={([file], [rejection]) => {
      if (file && !rejection) onAttach(file)
      else onRefuse(toProblem(rejection?.errors[0]?.code))
    }}
  >
    <FileDropzone.DropArea className="p-5">
      <Icons.Upload className="size-5" />
      <span className="font-medium text-base-foreground">{t('feedback.attachmentAttach')}</span>
      <span className="text-xs">
        {t('form.errors.fileAndSizeRestriction', {
          allowed: 'PNG, JPG, GIF, MP4, MOV, WEBM',
          maxSize: `${FEEDBACK_ATTACHMENT_MAX_BYTES / 1024 / 1024}MB`,
        })}
      </span>
    </FileDropzone.DropArea>
  </FileDropzone.Root>
)

const toProblem = (code: string | undefined): TextKey =>
  code === ErrorCode.FileTooLarge ? 'form.errors.fileTooLarge' : 'form.errors.invalidFileType'
