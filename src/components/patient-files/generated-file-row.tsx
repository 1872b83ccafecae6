/*
 * Fills the shared row layout for a file that came out of a chat: a badge, a name that may open a
 * preview, a link to the chat and a download button. It offers no checkbox and no removal. The
 * view and download handlers receive the whole file, while opening the chat needs only its id.
 */
import { FileTypeBadge } from '@/components/file-viewer/file-type-badge'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { PatientChatFile } from '@/services/patients'
import { ChatOfFile, FileAction, FileRow } from './file-row'
import { PatientFileName } from './patient-file-name'

export type GeneratedFileActions = Record<'onDownload' | 'onView', (file: PatientChatFile) => void>

type GeneratedFileRowProps = {
  file: PatientChatFile
  actions: GeneratedFileActions
  onOpenChat: (chatId: number) => void
}

/**
 * Uses `||` and not `??`, so an empty name gets the untitled text as well as a missing one.
 */
export const generatedFileName = ({ name }: PatientChatFile) =>
  name || t('chat.workspace.generatedFiles.untitled')

/** A file that the assistant wrote. It belongs to its chat, so it is only read here. */
export function GeneratedFileRow({ file, actions, onOpenChat }: GeneratedFileRowProps) {
  // The name with its fallback goes into the visible label and the download label. The badge gets
  // the raw `file.name` instead, so the translated placeholder never reaches it.
  const name = generatedFileName(file)
  return (
    <FileRow
      mark={<FileTypeBadge name={file.name} mimeType={file.mimeType} />}
      name={<PatientFileName label={name} mimeType={file.mimeType} onView={() => actions.onView(file)} />}
      note={
        <ChatOfFile onOpen={() => onOpenChat(file.chatId)}>
          {file.chatTitle
            ? t('patientFiles.table.generatedInChat', { title: file.chatTitle })
            : t('patientFiles.table.generatedInUntitledChat')}
        </ChatOfFile>
      }
      addedAt={file.createdAt}
      addedBy={t('patientFiles.table.byHalvend')}
      actions={
        <FileAction
          label={t('patientFiles.actions.download', { name })}
          icon={<Icons.Download />}
          onClick={() => actions.onDownload(file)}
        />
      }
    />
  )
}
