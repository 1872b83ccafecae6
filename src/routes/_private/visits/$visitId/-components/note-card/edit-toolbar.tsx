import { Button } from '@/components/kit/actions/button'
import { EditReviewSummary, type NoteAnnotations } from '@/components/notes'
import { t } from '@/i18n'
import { NOTE_SAVE_STATUS, type NoteEditing } from '@/services/notes'
import type { Note } from '@/services/visits'
import { NoteSaveStatusLine } from './note-save-status-line'

type EditToolbarProps = {
  note: Note
  editing: NoteEditing
  ai: NoteAnnotations
  onCancel: () => void
}

/** Edits that the AI proposes come first; they are decided on before the edit ends. */
export function EditToolbar({ note, editing, ai, onCancel }: EditToolbarProps) {
  const { isConfirmingEdit, isRevertingEdit, saveStatus } = editing
  const isEnding = isConfirmingEdit || isRevertingEdit
  if (ai.review.current) {
    return <EditReviewSummary review={ai.review.current} onDecideAll={ai.review.decideAll} />
  }
  return (
    <div className="flex flex-wrap items-center justify-end gap-x-3 gap-y-1">
      <NoteSaveStatusLine status={isEnding ? NOTE_SAVE_STATUS.IDLE : saveStatus} />
      <div className="flex gap-2">
        <Button size="sm" variant="tertiary" disabled={isEnding || ai.isBusy} onClick={onCancel}>
          {t('noteEditing.cancel')}
        </Button>
        <Button size="sm" disabled={isEnding || ai.isBusy} onClick={() => void editing.confirmEdit(note)}>
          {t(isConfirmingEdit ? 'noteEditing.saving' : 'noteEditing.confirm')}
        </Button>
      </div>
    </div>
  )
}
