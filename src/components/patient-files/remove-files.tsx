/*
 * Has a removal confirmed and then carries it out for one file or several. Success closes the
 * dialog through the parent, which empties `files`; a failure only shows a toast, so the dialog
 * stays open for another try.
 */
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { t } from '@/i18n'
import { useRemovePatientFile, useRemovePatientFiles, type PatientFile } from '@/services/patient-files'
import { RemovePatientFilesDialog } from './remove-patient-files-dialog'

type RemoveFilesProps = {
  patientId: number
  /** The dialog is open while there are any. */
  files: readonly PatientFile[]
  onClose: () => void
  /**
   * Runs after the dialog is closed, and not after the removal of a single file.
   */
  onRemovedMany?: () => void
}

export function RemoveFiles({ patientId, files, onClose, onRemovedMany }: RemoveFilesProps) {
  const onError = () => notifyToast('error', t('patientFiles.errors.remove'))
  const removeOne = useRemovePatientFile({ onSuccess: onClose, onError })
  const removeMany = useRemovePatientFiles({
    onSuccess: () => {
      onClose()
      onRemovedMany?.()
    },
    onError,
  })
  // The count picks the mutation: one file goes to removeOne as `fileId`, two or more go to
  // removeMany as `fileIds`, and an empty list does nothing.
  const remove = ([first, ...others]: readonly PatientFile[]) => {
    if (!first) return
    if (others.length === 0) removeOne.mutate({ patientId, fileId: first.id })
    else removeMany.mutate({ patientId, fileIds: [first, ...others].map(({ id }) => id) })
  }
  return (
    <RemovePatientFilesDialog
      files={files}
      isPending={removeOne.isPending || removeMany.isPending}
      onConfirm={remove}
      onOpenChange={(isOpen) => !isOpen && onClose()}
    />
  )
}
