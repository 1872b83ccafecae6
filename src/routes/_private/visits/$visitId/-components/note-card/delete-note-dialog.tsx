import { Button } from '@/components/kit/actions/button'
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
    <Dialog.Content isDismissible={!isPending} initialFocus="content" className="items-center text-center">
      <IconBadge icon={Icons.Trash} tone="danger" size="lg" />
      <Dialog.Header>
        <Dialog.Title className="border-none pb-0">{t('postVisitNotes.deleteDialog.title')}</Dialog.Title>
        <Dialog.Description>{t('postVisitNotes.deleteDialog.description', { label })}</Dialog.Description>
      </Dialog.Header>
      <div className="grid w-full gap-2 pt-2">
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
