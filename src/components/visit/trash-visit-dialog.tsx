import { useRouter } from '@tanstack/react-router'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { t } from '@/i18n'
import { useTrashVisit } from '@/services/visits'

type TrashVisitDialogProps = {
  visitId: number
  sessionTitle: string
  isOpen: boolean
  onClose: () => void
}

export function TrashVisitDialog({ visitId, sessionTitle, isOpen, onClose }: TrashVisitDialogProps) {
  const router = useRouter()
  const { mutate: trashVisit, isPending } = useTrashVisit(sessionTitle, {
    onSuccess: () => {
      onClose()
      // Its own page is gone with it. By now another one may be open.
      const isOwnPage = `${router.state.location.pathname}/`.startsWith(`/visits/${visitId}/`)
      if (isOwnPage) void router.navigate({ to: '/visits' })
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
