import { useEffect, useState } from 'react'
import { useStore } from 'zustand'
import { createStore } from 'zustand/vanilla'
import { readNow } from '@/config/queries/read-now'
import { visitQueries, type Note } from '@/services/visits'
import { saveNoteOnLeave } from '../api'
import { useUpdateNoteBody, useUpdateNoteSections } from '../change-note'
import { createNoteEditor } from './note-editor'
import { hasTextChanged, NO_TEXT, type NoteText } from './note-text'
import { resumeOrOpenEditor } from './open-edits'
import { NOTE_SAVE_STATUS } from './save-status'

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

  const { edit } = useStore(editor.store)
  const { start, draft, saveStatus, busyAction } = useStore(edit?.store ?? NO_EDIT)
  const { text: saved, isSaving, isUnsure } = useStore(edit?.stored.store ?? NOTHING_STORED)
  const isEdited = (note: Pick<Note, 'id'>) => edit?.note.id === note.id
  const differ = (one: NoteText, other: NoteText) => edit !== null && hasTextChanged(edit.note, one, other)

  return {
    startEdit: editor.startEdit,
    closeEdit: editor.closeEdit,
    confirmEdit: editor.confirmEdit,
    revertEdit: editor.revertEdit,
    editBody: editor.editBody,
    setSectionContent: editor.setSectionContent,
    applyAiEdits: editor.applyAiEdits,
    /** As it was when its edit began. */
    editedNote: edit?.note ?? null,
    editingNoteId: edit?.note.id ?? null,
    editedBody: draft.body,
    editedSections: draft.sections,
    saveStatus,
    isConfirmingEdit: busyAction === 'confirm',
    isRevertingEdit: busyAction === 'revert',
    /** Something that was typed may not have reached the backend. */
    hasUnsavedChangesFor: (note: Pick<Note, 'id'>) =>
      isEdited(note) && (isSaving || isUnsure || differ(saved, draft)),
    /** The note differs, here or on the backend, from how it was when the edit began. */
    hasChangesSinceStartFor: (note: Pick<Note, 'id'>) =>
      isEdited(note) && (isUnsure || differ(start, draft) || differ(saved, start)),
  }
}
export type NoteEditing = ReturnType<typeof useNoteEditor>

const NO_EDIT = createStore(() => ({
  start: NO_TEXT,
  draft: NO_TEXT,
  saveStatus: NOTE_SAVE_STATUS.IDLE,
  busyAction: null,
}))
const NOTHING_STORED = createStore(() => ({ text: NO_TEXT, isSaving: false, isUnsure: false }))
