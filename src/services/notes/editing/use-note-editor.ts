import { useEffect, useState } from 'react'
import { useStore } from 'zustand'
import { readNow } from '@/config/queries/read-now'
import { visitQueries, type Note } from '@/services/visits'
import { saveNoteOnLeave } from '../api'
import { useUpdateNoteBody, useUpdateNoteSections } from '../change-note'
import { createNoteEditor } from './note-editor'
import { hasTextChanged, type KnownNoteText } from './note-text'
import { resumeOrOpenEditor } from './open-edits'

/** Edits the notes of a visit, one at a time. */
export function useNoteEditor({ visitId }: { visitId: number }) {
  const { mutateAsync: updateBody } = useUpdateNoteBody()
  const { mutateAsync: updateSections } = useUpdateNoteSections()
  const [editor] = useState(() =>
    resumeOrOpenEditor(visitId, () =>
      createNoteEditor({
        visitId,
        send: ({ change, ...update }) =>
          'body' in change ? updateBody({ ...update, ...change }) : updateSections({ ...update, ...change }),
        sendOnLeave: ({ change, options, ...address }) => saveNoteOnLeave(address, { ...change, ...options }),
        readNote: async (noteId) => {
          const visit = await readNow(visitQueries.detail(visitId))
          return visit.notes.find(({ id }) => id === noteId)
        },
      }),
    ),
  )
  useEffect(() => editor.open(), [editor])

  const { note, start, draft, saved, isSaving, saveStatus, busyAction } = useStore(editor.store)
  const differsFrom = (text: KnownNoteText, { id }: Pick<Note, 'id'>) =>
    note?.id === id && hasTextChanged(note, text, draft)

  return {
    startEdit: editor.startEdit,
    closeEdit: editor.closeEdit,
    confirmEdit: editor.confirmEdit,
    revertEdit: editor.revertEdit,
    setEditedBody: editor.setEditedBody,
    setSectionContent: editor.setSectionContent,
    applyAiEdits: editor.applyAiEdits,
    editingNoteId: note?.id ?? null,
    editedBody: draft.body,
    editedSections: draft.sections,
    saveStatus,
    isConfirmingEdit: busyAction === 'confirm',
    isRevertingEdit: busyAction === 'revert',
    /** Something that was typed may not have reached the backend. */
    hasUnsavedChangesFor: (edited: Pick<Note, 'id'>) =>
      (note?.id === edited.id && isSaving) || differsFrom(saved, edited),
    /** The note differs, here or on the backend, from how it was when the edit began. */
    hasChangesSinceStartFor: (edited: Pick<Note, 'id'>) =>
      differsFrom(start, edited) || (note?.id === edited.id && hasTextChanged(note, saved, start)),
  }
}
export type NoteEditing = ReturnType<typeof useNoteEditor>
