import { FileDropzone } from '@/components/kit/files/file-dropzone'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { PATIENT_FILE_ACCEPT_BY_MIME } from '@/services/file-upload'

type PatientFilesDropAreaProps = {
  onFiles: (files: File[]) => void
  /** A larger area around this one takes what is dragged. */
  noDrag?: boolean
}

/** Hands over every file: the upload says of each refused one what is wrong with it. */
export const PatientFilesDropArea = ({ onFiles, noDrag }: PatientFilesDropAreaProps) => (
  <FileDropzone.Root
    accept={PATIENT_FILE_ACCEPT_BY_MIME}
    noDrag={noDrag}
    onFilesChange={(accepted, refused) => onFiles([...accepted, ...refused.map(({ file }) => file)])}
  >
    <FileDropzone.DropArea className="p-4">
      <Icons.Upload />
      {t('chat.workspace.files.upload')}
    </FileDropzone.DropArea>
  </FileDropzone.Root>
)
