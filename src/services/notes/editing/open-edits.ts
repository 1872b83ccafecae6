import { onSignedOut } from '@/services/auth'
import { registerUnfinishedWork } from '@/services/unfinished-work'
import { sendAwaitedWords } from '@/services/visits'
import { notesApi } from '../api'
import { refreshVisitOfNote } from '../note-cache'
import { forgetInTab, type NoteSave } from './late-saves'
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
    const missing = editor.missingSave()
    editor.closeEdit()
    if (missing) void saveOnceUserIsBack(missing)
  }
  forgetInTab()
})

/** The note's history keeps whatever was written elsewhere meanwhile. */
async function saveOnceUserIsBack({ change, ...note }: NoteSave) {
  const save = () =>
    'body' in change
      ? notesApi.updateNoteBody({ ...note, ...change })
      : notesApi.updateNoteSections({ ...note, ...change })
  await sendAwaitedWords(note.visitId, save)
  refreshVisitOfNote(note)
}
