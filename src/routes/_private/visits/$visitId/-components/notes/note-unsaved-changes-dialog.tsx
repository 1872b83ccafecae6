import { Button } from '@/components/kit/actions/button'
import { CenteredDialogHeader } from '@/components/kit/overlays/centered-dialog-header'
import { Dialog } from '@/components/kit/overlays/dialog'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { NoteEditExitGuard } from './use-note-edit-exit-guard'

type NoteUnsavedChangesDialogProps = {
  guard: NoteEditExitGuard
  /** The editor saves or reverts. */
  isEditorBusy: boolean
  /** The clinician's own notes are saved only when asked for. */
  hasUnsavedOwnNotes: boolean
}

export function NoteUnsavedChangesDialog({
  guard,
  isEditorBusy,
  hasUnsavedOwnNotes,
}: NoteUnsavedChangesDialogProps) {
  const { isRevertDialog, isSaving } = guard
  const isBusy = isSaving || isEditorBusy
  const copy = isRevertDialog ? 'revert' : 'unsaved'
  return (
    <Dialog.Root open={guard.isDialogOpen} onOpenChange={(isOpen) => !isOpen && guard.closeDialog()}>
      <Dialog.Content isDismissible={!isBusy} initialFocus="content">
        <CenteredDialogHeader
          icon={<IconBadge icon={Icons.TriangleAlert} tone="danger" size="lg" />}
          title={t(`noteEditing.${copy}.title`)}
          description={t(
            hasUnsavedOwnNotes && !isRevertDialog
              ? 'noteEditing.unsaved.ownNotes'
              : `noteEditing.${copy}.description`,
          )}
        />
        <div className="grid gap-2 pt-2">
          {isRevertDialog ? (
            <>
              <Button isLoading={isBusy} onClick={() => void guard.discardAndLeave()}>
                {t('noteEditing.revert.confirm')}
              </Button>
              <Button variant="tertiary" disabled={isBusy} onClick={() => guard.closeDialog()}>
                {t('noteEditing.unsaved.keepEditing')}
              </Button>
            </>
          ) : (
            <>
              <Button isLoading={isSaving} disabled={isBusy} onClick={() => void guard.saveAndLeave()}>
                {t('noteEditing.unsaved.save')}
              </Button>
              <Button variant="tertiary" disabled={isBusy} onClick={() => void guard.discardAndLeave()}>
                {t('noteEditing.unsaved.discard')}
              </Button>
            </>
          )}
        </div>
      </Dialog.Content>
    </Dialog.Root>
  )
}
