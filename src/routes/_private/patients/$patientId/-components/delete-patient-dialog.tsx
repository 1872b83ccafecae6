import { Icons } from '@/components/kit/foundations/icons'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { useGoOnFromHere } from '@/hooks/use-go-on-from-here'
import { t } from '@/i18n'
import { formatPatientName, useDeletePatient, type Patient } from '@/services/patients'

type DeletePatientDialogProps = { patient: Patient; open: boolean; onClose: () => void }

export function DeletePatientDialog({ patient, open, onClose }: DeletePatientDialogProps) {
  const fromHere = useGoOnFromHere()
  const name = formatPatientName(patient) ?? ''
  const { mutateAsync: deletePatient, isPending } = useDeletePatient({
    onSuccess: () => {
      notifyToast('success', t('patients.delete.success', { name }))
      onClose()
    },
  })
  function confirm() {
    const goOn = fromHere()
    deletePatient(patient.id).then(
      () => goOn({ to: '/patients' }),
      () => {},
    )
  }
  return (
    <ConfirmDialog
      isDanger
      open={open}
      isPending={isPending}
      title={t('patients.delete.title')}
      body={t('patients.delete.description', { name })}
      keepLabel={t('buttons.cancel')}
      confirmLabel={t('patients.delete.confirm')}
      onOpenChange={(isOpen) => !isOpen && onClose()}
      onConfirm={confirm}
    >
      <p className="flex items-start gap-2 rounded-md bg-success-background-subtle p-3 text-sm text-success-foreground-subtle">
        <Icons.Check aria-hidden className="mt-0.5 shrink-0" />
        {t('patients.delete.keepsSessions')}
      </p>
    </ConfirmDialog>
  )
}
