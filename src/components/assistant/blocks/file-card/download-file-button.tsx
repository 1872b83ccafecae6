import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { useDownloadChatFile } from '@/services/assistant'
import { saveBlobAsFile } from '@/utils/files/save-blob-as-file'

interface DownloadFileButtonProps {
  chatId: number | null
  fileId: string
  name: string
  isGone: boolean
}

export function DownloadFileButton({ chatId, fileId, name, isGone }: DownloadFileButtonProps) {
  const { mutate, isPending } = useDownloadChatFile({ onSuccess: (blob) => saveBlobAsFile(blob, name) })
  return (
    <IconButton
      size="sm"
      icon={isPending ? <Icons.LoaderCircle className="animate-spin" /> : <Icons.Download />}
      aria-label={t('chat.generativeUi.fileCard.download', { name })}
      disabled={chatId === null || isPending || isGone}
      onClick={() => chatId !== null && mutate({ chatId, fileId })}
    />
  )
}
