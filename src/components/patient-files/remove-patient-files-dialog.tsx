/*
 * Asks for confirmation before files are removed, with wording that depends on how many there are.
 * Whether it is open follows the current files, but its content comes from the last list that was
 * not empty, so the text does not change while the dialog closes.
 */
import { Icons } from '@/components/kit/foundations/icons'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { useLastPresent } from '@/hooks/use-last-present'
import { t } from '@/i18n'

type RemovePatientFilesDialogProps<File> = {
  /** Open while there is one. */
  files: readonly File[]
  isPending: boolean
  onConfirm: (files: readonly File[]) => void
  onOpenChange: (isOpen: boolean) => void
}

/**
 * `File` is a type parameter here and hides the browser's own type. Only a name is required, and
 * onConfirm gets back the type that was passed in.
 */
export function RemovePatientFilesDialog<File extends { name: string }>({
  files,
  isPending,
  onConfirm,
  onOpenChange,
}: RemovePatientFilesDialogProps<File>) {
  // An empty array is still a value, so it is turned into null to count as absent. The final
  // fallback covers the time before any file was given.
  const shown = useLastPresent(files.length > 0 ? files : null) ?? []
  const [only] = shown
  // Zero files also get the wording for one, which is why the name is read with `only?.name`.
  const isMany = shown.length > 1
  return (
    <ConfirmDialog
      open={files.length > 0}
      onOpenChange={onOpenChange}
      isPending={isPending}
      isDanger
      title={
        <span className="flex items-center gap-2">
          <Icons.Trash className="size-5 shrink-0 text-danger-foreground-subtle" />
          {isMany
            ? t('patientFiles.removeDialog.titleMany', { count: shown.length })
            : t('patientFiles.removeDialog.title')}
        </span>
      }
      body={
        isMany
          ? t('patientFiles.removeDialog.descriptionMany')
          : t('patientFiles.removeDialog.description', { name: only?.name })
      }
      keepLabel={t('patientFiles.removeDialog.cancel')}
      confirmLabel={
        isMany ? t('patientFiles.removeDialog.confirmMany') : t('patientFiles.removeDialog.confirm')
      }
      onConfirm={() => onConfirm(shown)}
    />
  )
}
