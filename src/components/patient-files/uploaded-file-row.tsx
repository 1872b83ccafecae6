import { FileTypeBadge } from '@/components/file-viewer/file-type-badge'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { getPatientFileStatusLabel, PATIENT_FILE_STATE, type PatientFile } from '@/services/patient-files'
import { useUserRole } from '@/services/teams'
import { ChatOfFile, FileAction, FileRow } from './file-row'
import { FileSelectMark } from './file-select-mark'
import { PatientFileName } from './patient-file-name'
import { UploadStageLabel } from './upload-stage-label'

export type UploadedFileActions = Record<
  'onDownload' | 'onRemove' | 'onRetry' | 'onToggle' | 'onView',
  (file: PatientFile) => void
>

type UploadedFileRowProps = {
  file: PatientFile
  isSelected: boolean
  /** Some file is selected. */
  isSelecting: boolean
  readOnly: boolean
  actions: UploadedFileActions
  onOpenChat: (chatId: number) => void
}

export function UploadedFileRow({ file, readOnly, actions, onOpenChat, ...selection }: UploadedFileRowProps) {
  const { name, mimeType, sourceChat, uploadedAt } = file
  const uploader = useUploaderText(file)
  const stage = getPatientFileStatusLabel(file)
  const badge = <FileTypeBadge name={name} mimeType={mimeType} isFailed={stage?.isFailed} />
  const origin = sourceChat && (
    <ChatOfFile onOpen={() => onOpenChat(sourceChat.id)}>
      {sourceChat.title
        ? t('patientFiles.table.fromChat', { title: sourceChat.title })
        : t('patientFiles.table.fromUntitledChat')}
    </ChatOfFile>
  )
  return (
    <FileRow
      mark={
        readOnly ? (
          badge
        ) : (
          <FileSelectMark name={name} badge={badge} onToggle={() => actions.onToggle(file)} {...selection} />
        )
      }
      name={<PatientFileName label={name} mimeType={mimeType} onView={() => actions.onView(file)} />}
      note={stage ? <UploadStageLabel {...stage} className="block max-md:whitespace-normal" /> : origin}
      addedAt={uploadedAt}
      addedBy={uploader}
      actions={<FileActions file={file} readOnly={readOnly} {...actions} />}
    />
  )
}

/** Only of interest where several people work with the patient. */
function useUploaderText({ uploadedBy }: PatientFile) {
  const { userId, role } = useUserRole()
  if (role === null || !uploadedBy) return undefined
  if (uploadedBy.id === userId) return t('patientFiles.table.byYou')
  return t('patientFiles.table.byTeammate', { name: uploadedBy.name })
}

type FileActionsProps = UploadedFileActions & { file: PatientFile; readOnly: boolean }

const FileActions = ({ file, readOnly, onDownload, onRemove, onRetry }: FileActionsProps) => (
  <>
    {!readOnly && file.state === PATIENT_FILE_STATE.Failed && (
      <FileAction
        label={t('patientFiles.actions.retry', { name: file.name })}
        icon={<Icons.RotateCcw />}
        onClick={() => onRetry(file)}
      />
    )}
    <FileAction
      label={t('patientFiles.actions.download', { name: file.name })}
      icon={<Icons.Download />}
      onClick={() => onDownload(file)}
    />
    {!readOnly && (
      <FileAction
        label={t('patientFiles.actions.remove', { name: file.name })}
        icon={<Icons.Trash />}
        onClick={() => onRemove(file)}
      />
    )}
  </>
)
