import { useState } from 'react'
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { t } from '@/i18n'
import {
  useNoteRevisions,
  useRestoreNoteRevision,
  type NoteAddress,
  type NoteRevision,
} from '@/services/notes'
import { RevisionDetail } from './revision-detail'
import { RevisionList } from './revision-list'

interface NoteHistoryDialogProps extends NoteAddress {
  open: boolean
  onOpenChange: (isOpen: boolean) => void
}

/** What a note was before, with a way back to it. */
export function NoteHistoryDialog({ noteId, visitId, open, onOpenChange }: NoteHistoryDialogProps) {
  const address = { visitId, noteId }
  const history = useNoteRevisions(address, { enabled: open })
  const [viewed, setViewed] = useState<NoteRevision | null>(null)
  const restoration = useRestoreNoteRevision()

  const close = () => {
    setViewed(null)
    onOpenChange(false)
  }
  const restore = ({ id, number }: NoteRevision) =>
    restoration.mutate(
      { ...address, revisionId: id },
      {
        onSuccess: () => {
          track(ANALYTICS_EVENT.NOTE_REVISION_RESTORED, {
            visit_id: visitId,
            note_id: noteId,
            revision_number: number,
          })
          toast.success(t('noteAnnotations.historyDialog.restored'))
          close()
        },
        onError: () => toast.error(t('noteAnnotations.historyDialog.restoreError')),
      },
    )
  const renderRestore = (revision: NoteRevision) => {
    const isRestored = restoration.isPending && restoration.variables.revisionId === revision.id
    return (
      <Button
        variant="secondary"
        size="sm"
        disabled={restoration.isPending}
        onClick={() => restore(revision)}
      >
        {t(isRestored ? 'noteAnnotations.historyDialog.restoring' : 'noteAnnotations.historyDialog.restore')}
      </Button>
    )
  }

  return (
    <Dialog.Root open={open} onOpenChange={(isOpen) => (isOpen ? onOpenChange(true) : close())}>
      <Dialog.Content size="medium">
        <Dialog.Header>
          <Dialog.Title>{t('noteAnnotations.historyDialog.title')}</Dialog.Title>
          <Dialog.Description className="sr-only">
            {t('noteAnnotations.historyDialog.title')}
          </Dialog.Description>
        </Dialog.Header>
        <div className="grid gap-3">
          {viewed ? (
            <RevisionDetail
              {...address}
              revision={viewed}
              onBack={() => setViewed(null)}
              restoreButton={renderRestore(viewed)}
            />
          ) : (
            <RevisionList history={history} onView={setViewed} renderRestore={renderRestore} />
          )}
        </div>
      </Dialog.Content>
    </Dialog.Root>
  )
}
