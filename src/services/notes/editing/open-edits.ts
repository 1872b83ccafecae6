import { onSignedOut } from '@/services/auth'
import { registerUnfinishedWork } from '@/services/unfinished-work'
import { sendAwaitedWords } from '@/services/visits'
import { notesApi } from '../api'
import { refreshVisitOfNote } from '../note-cache'
import { forgetInTab } from './late-saves'
import type { NoteEdit } from './note-edit'
import type { NoteEditor } from './note-editor'

// What was typed must not go with the tab or the session.

const editing = new Set<NoteEditor>()

/** A page that comes back finds the edit that it had to leave open, or makes an editor. */
export function resumeOrOpenEditor(visitId: number, createEditor: () => NoteEditor): NoteEditor {
  const left = [...editing].find((editor) => editor.visitId === visitId)
  if (left) return left
  const editor = createEditor()
  editor.store.subscribe(({ edit }) => {
    if (edit) editing.add(editor)
    else editing.delete(editor)
  })
  return editor
}

registerUnfinishedWork({
  kind: 'note',
  isUnfinished: () => [...editing].some((editor) => editor.missingSave() !== null),
  finish: () => Promise.all([...editing].map((editor) => editor.flush())),
  isLostBy: (wayOut) => wayOut === 'closing',
})
onSignedOut(() => {
  for (const editor of editing) {
    const { edit } = editor.store.getState()
    const isMissing = editor.missingSave() !== null
    editor.closeEdit()
    if (edit && isMissing) void saveOnceUserIsBack(editor.visitId, edit)
  }
  forgetInTab()
})

/** Another device may have changed the note meanwhile. */
async function saveOnceUserIsBack(visitId: number, edit: NoteEdit) {
  await sendAwaitedWords(visitId, async () => {
    await edit.takeStored(() => true)
    const missing = edit.missingSave()
    if (!missing) return
    const { change, ...note } = missing
    await ('body' in change
      ? notesApi.updateNoteBody({ ...note, ...change })
      : notesApi.updateNoteSections({ ...note, ...change }))
  })
  refreshVisitOfNote({ visitId })
}
