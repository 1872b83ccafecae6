import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { t } from '@/i18n'

type ChangePatientConfirmDialogProps = {
  open: boolean
  isPending: boolean
  /** The new patient. */
  patientName: string
  onCancel: () => void
  onConfirm: () => void
}

export const ChangePatientConfirmDialog = ({
  open,
  isPending,
  patientName: name,
  onCancel,
  onConfirm,
}: ChangePatientConfirmDialogProps) => (
  <ConfirmDialog
    open={open}
    isPending={isPending}
    title={t('visitDetail.linkPatientModal.changeConfirmTitle', { name })}
    body={t('visitDetail.linkPatientModal.changeConfirmDescription', { name })}
    keepLabel={t('visitDetail.linkPatientModal.changeConfirmCancel')}
    confirmLabel={t('visitDetail.linkPatientModal.changeConfirmSubmit')}
    onOpenChange={(isOpen) => !isOpen && onCancel()}
    onConfirm={onConfirm}
  />
)
