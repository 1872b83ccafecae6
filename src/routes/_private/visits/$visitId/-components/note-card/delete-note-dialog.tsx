import { Button } from '@/components/kit/actions/button'
import { CenteredDialogHeader } from '@/components/kit/overlays/centered-dialog-header'
import { Dialog } from '@/components/kit/overlays/dialog'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

type DeleteNoteDialogProps = {
  open: boolean
  onOpenChange: (isOpen: boolean) => void
  /** Which note of the visit it is. */
  label: string
  isPending: boolean
  onConfirm: () => void
}

export const DeleteNoteDialog = ({
  open,
  onOpenChange,
  label,
  isPending,
  onConfirm,
}: DeleteNoteDialogProps) => (
  <Dialog.Root open={open} onOpenChange={onOpenChange}>
    <Dialog.Content isDismissible={!isPending} initialFocus="content">
      <CenteredDialogHeader
        icon={<IconBadge icon={Icons.Trash} tone="danger" size="lg" />}
        title={t('postVisitNotes.deleteDialog.title')}
        description={t('postVisitNotes.deleteDialog.description', { label })}
      />
      <div className="grid gap-2 pt-2">
        <Button variant="danger" isLoading={isPending} onClick={onConfirm}>
          {t('postVisitNotes.deleteDialog.confirm')}
        </Button>
        <Button variant="tertiary" disabled={isPending} onClick={() => onOpenChange(false)}>
          {t('postVisitNotes.deleteDialog.cancel')}
        </Button>
      </div>
    </Dialog.Content>
  </Dialog.Root>
)
