import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { t } from '@/i18n'
import { useTrashVisit } from '@/services/visits'

type TrashVisitDialogProps = {
  visitId: number
  sessionTitle: string
  isOpen: boolean
  onClose: () => void
  onTrashed?: () => void
}

export function TrashVisitDialog({
  visitId,
  sessionTitle,
  isOpen,
  onClose,
  onTrashed,
}: TrashVisitDialogProps) {
  const { mutate: trashVisit, isPending } = useTrashVisit(sessionTitle, {
    onSuccess: () => {
      onClose()
      onTrashed?.()
    },
  })
  return (
    <ConfirmDialog
      isDanger
      open={isOpen}
      isPending={isPending}
      title={t('visits.actions.trashTitle')}
      body={t('visits.actions.trashDescription', { sessionTitle })}
      keepLabel={t('buttons.cancel')}
      confirmLabel={t('visits.actions.trash')}
      onOpenChange={(open) => !open && onClose()}
      onConfirm={() => trashVisit(visitId)}
    />
  )
}
