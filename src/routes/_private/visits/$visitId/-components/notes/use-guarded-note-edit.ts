import { useNoteEditor } from '@/services/notes'
import type { Note, VisitDetail } from '@/services/visits'
import { useNoteEditExitGuard } from './use-note-edit-exit-guard'
import type { PersonalNotesEdit } from './use-personal-notes-edit'

/** A note and the clinician's own notes can be edited at once: whoever leaves is asked about both together. */
export function useGuardedNoteEdit(visit: VisitDetail, ownNotes: PersonalNotesEdit) {
  const editing = useNoteEditor({ visitId: visit.id })
  const { editedNote } = editing
  const isDeleted = editedNote !== null && visit.notes.every(({ id }) => id !== editedNote.id)
  const guard = useNoteEditExitGuard({
    hasUnsavedChanges:
      ownNotes.hasUnsavedChanges ||
      isDeleted ||
      (editedNote !== null && editing.hasUnsavedChangesFor(editedNote)),
    saveEdit: async () =>
      (!ownNotes.hasUnsavedChanges || (await ownNotes.save())) &&
      (editedNote === null || editing.confirmEdit(editedNote)),
    discardEdit: () => {
      ownNotes.close()
      editing.closeEdit()
    },
  })
  const cancelEdit = (note: Note) =>
    guard.requestCancel({
      hasChangesSinceStart: editing.hasChangesSinceStartFor(note),
      revert: editing.revertEdit,
    })

  return { editing, deletedNote: isDeleted ? editedNote : null, guard, cancelEdit }
}
