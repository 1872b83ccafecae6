import { beforeSignOut, onSignedOut } from '@/services/auth'
import { saveNoteOnLeave } from '../api'
import type { NoteEditor } from './note-editor'

// What was typed must not go with the tab or the session.

const editing = new Set<NoteEditor>()

/** A page that comes back finds the edit that it had to leave open, or makes an editor. */
export function resumeOrOpenEditor(visitId: number, createEditor: () => NoteEditor): NoteEditor {
  const left = [...editing].find((editor) => editor.visitId === visitId)
  if (left) return left
  const editor = createEditor()
  editor.store.subscribe(({ note }) => {
    if (note) editing.add(editor)
    else editing.delete(editor)
  })
  return editor
}

const flushAll = () => Promise.all([...editing].map((editor) => editor.flush()))

globalThis.document?.addEventListener('visibilitychange', () => {
  if (document.hidden) void flushAll()
})
globalThis.window?.addEventListener('pagehide', () => {
  for (const editor of editing) {
    const missing = editor.missingSave()
    if (missing) void saveNoteOnLeave(missing, { ...missing.change, ...missing.options }).catch(() => {})
  }
})

beforeSignOut(flushAll)
onSignedOut(() => {
  for (const editor of editing) editor.closeEdit()
})
