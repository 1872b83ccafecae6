import { notifyToast } from '@/components/kit/overlays/notify-toast'
import type { ViewerFile } from '@/components/file-viewer/viewer-file'
import { t } from '@/i18n'
import { useDownloadChatFile } from '@/services/assistant'
import { useDownloadPatientFile, useRetryPatientFile, type PatientFile } from '@/services/patient-files'
import type { PatientChatFile } from '@/services/patients'
import { saveBlobAsFile } from '@/utils/files/save-blob-as-file'
import { generatedFileName } from './generated-file-row'

interface FileAction {
  isPending: boolean
  variables: { fileId: string } | undefined
}

const isSecondClick = ({ isPending, variables }: FileAction, fileId: string) =>
  isPending && variables?.fileId === fileId

/** What the rows of the files table do by themselves; `view` opens the viewer. */
export function useFileActions(patientId: number, view: (file: ViewerFile) => void) {
  const download = useDownloadPatientFile({
    onError: () => notifyToast('error', t('patientFiles.errors.download')),
  })
  const retry = useRetryPatientFile({
    onError: () => notifyToast('error', t('patientFiles.errors.retry')),
  })
  const downloadGenerated = useDownloadChatFile()

  return {
    uploaded: {
      onDownload: ({ id }: PatientFile) => {
        if (!isSecondClick(download, id)) download.mutate({ patientId, fileId: id })
      },
      onRetry: ({ id }: PatientFile) => {
        if (!isSecondClick(retry, id)) retry.mutate({ patientId, fileId: id })
      },
      onView: ({ id, name, mimeType }: PatientFile) =>
        view({ name, mimeType, source: { kind: 'patient', patientId, fileId: id } }),
    },
    generated: {
      onDownload: (file: PatientChatFile) => {
        if (isSecondClick(downloadGenerated, file.id)) return
        downloadGenerated.mutate(
          { chatId: file.chatId, fileId: file.id },
          { onSuccess: (blob) => saveBlobAsFile(blob, generatedFileName(file)) },
        )
      },
      onView: (file: PatientChatFile) =>
        view({
          name: generatedFileName(file),
          mimeType: file.mimeType,
          source: { kind: 'chat', chatId: file.chatId, fileId: file.id },
        }),
    },
  }
}
