/*
 * Shows how many files are selected and lets them be downloaded together, removed or deselected.
 * The download runs here as a mutation, while removal and clearing are left to the parent, which
 * owns the selection.
 */
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { t } from '@/i18n'
import { useDownloadPatientFiles, type PatientFile } from '@/services/patient-files'

type PatientFilesSelectionBarProps = {
  patientId: number
  files: readonly PatientFile[]
  onRemove: () => void
  onClear: () => void
}

export function PatientFilesSelectionBar({
  patientId,
  files,
  onRemove,
  onClear,
}: PatientFilesSelectionBarProps) {
  const download = useDownloadPatientFiles({
    // `fileIds` are the ids that were sent. If a and b were sent and `files` holds a, b and c,
    // then c fails the test and the selection stays; if `files` holds only a, it is cleared.
    onSuccess: (_, { fileIds }) => {
      // Others may have been chosen meanwhile.
      if (files.every(({ id }) => fileIds.includes(id))) onClear()
    },
    // The selection is kept after a failure, so the same download can be started again at once.
    onError: () => notifyToast('error', t('patientFiles.errors.download')),
  })
  return (
    <div className="flex flex-wrap items-center gap-2 rounded-lg bg-brand-background-subtle px-3 py-2 text-sm max-md:gap-1 max-md:px-2">
      <span role="status" className="grow font-medium">
        {t('patientFiles.selection.count', { count: files.length })}
      </span>
      <Button
        variant="secondary"
        size="sm"
        isLoading={download.isPending}
        onClick={() => download.mutate({ patientId, fileIds: files.map(({ id }) => id) })}
      >
        {t('patientFiles.selection.download')}
      </Button>
      <Button variant="dangerTertiary" size="sm" onClick={onRemove}>
        {t('patientFiles.selection.remove')}
      </Button>
      <IconButton
        size="sm"
        variant="tertiary"
        icon={<Icons.X />}
        aria-label={t('patientFiles.selection.clear')}
        onClick={onClear}
      />
    </div>
  )
}
