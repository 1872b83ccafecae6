import { toast } from 'sonner'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { t } from '@/i18n'
import { useUpdateVisit } from '@/services/visits'

type UnlinkPatientDialogProps = {
  visitId: number
  patientName: string | null
  surface: string
  onClose: () => void
}

/** Open for as long as it is mounted. */
export function UnlinkPatientDialog({ visitId, patientName, surface, onClose }: UnlinkPatientDialogProps) {
  const { mutate: updateVisit, isPending } = useUpdateVisit({
    onSuccess: () => {
      track(ANALYTICS_EVENT.PATIENT_UNLINKED, { surface })
      toast.success(t('visitDetail.patientMenu.unlinkSuccess'))
      onClose()
    },
    onError: () => toast.error(t('visitDetail.patientMenu.unlinkError')),
  })
  return (
    <ConfirmDialog
      open
      isDanger
      isPending={isPending}
      title={
        patientName
          ? t('visitDetail.patientMenu.unlinkConfirmTitle', { name: patientName })
          : t('visitDetail.patientMenu.unlinkConfirmTitleWithoutName')
      }
      body={t('visitDetail.patientMenu.unlinkConfirmDescription')}
      keepLabel={t('visitDetail.patientMenu.unlinkConfirmCancel')}
      confirmLabel={t('visitDetail.patientMenu.unlinkConfirmSubmit')}
      onOpenChange={(isOpen) => !isOpen && onClose()}
      onConfirm={() => updateVisit({ id: visitId, patientId: null })}
    />
  )
}
