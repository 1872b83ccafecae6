import { focusManager } from '@tanstack/react-query'
import { toast } from 'sonner'
import { createStore } from 'zustand/vanilla'
import { t } from '@/i18n'
import { keepRefusedWords } from '@/services/unfinished-work'
import type { Note } from '@/services/visits'
import { afterDrawn } from '@/utils/drawing/after-drawn'
import type { NoteChange } from '../content/apply-edits'
import { refreshVisitOfNote } from '../note-cache'
import { interruptedIn, keepStored, takeEnded, type NoteBackend, type NoteSave } from './late-saves'
import { isFailure, NoteEdit, type SaveOutcome } from './note-edit'
import { hasTextChanged, withChange } from './note-text'
import { reportNoteEdited } from './report-edit'
import { NOTE_SAVE_STATUS, SAVE_FAILURE_TEXT } from './save-status'

interface NoteEditorDeps extends NoteBackend {
  visitId: number
  /** Sends in a request that outlives the page. */
  sendOnLeave: (save: NoteSave) => Promise<unknown>
}

export type NoteEditor = ReturnType<typeof createNoteEditor>

/** Holds the edit of one note of a visit at a time. */
export function createNoteEditor({ visitId, ...backend }: NoteEditorDeps) {
  const store = createStore<{ edit: NoteEdit | null }>(() => ({ edit: null }))
  const current = () => store.getState().edit

  function closeEdit() {
    const sent = current()?.end()
    store.setState({ edit: null })
    if (sent) void keepStored(sent, backend)
  }

  function startEdit(note: Note) {
    closeEdit()
    store.setState({
      edit: new NoteEdit({ ...backend, visitId, note, before: takeEnded(note.id), onLeft: closeLeft }),
    })
  }

  /** A blank section stays what it was. All else that is refused now has no other place. */
  function closeLeft(outcome: SaveOutcome) {
    const edit = current()
    closeEdit()
    if (!edit || !isFailure(outcome)) return
    if (outcome === 'blankSection') toast.error(t('noteEditing.lastWordsRefused'))
    else keepRefusedWords(edit.changedTexts())
  }

  async function confirmEdit({ id }: Pick<Note, 'id'>): Promise<boolean> {
    const edit = current()
    if (edit?.note.id !== id) return false
    const outcome = await edit.confirm()
    if (outcome === 'over') return false
    if (isFailure(outcome)) {
      edit.goOn(outcome)
      toast.error(t(SAVE_FAILURE_TEXT[outcome]))
      return false
    }
    closeEdit()
    // The note is read again before anything is told about it.
    afterDrawn(() => tellConfirmed(edit, outcome))
    return true
  }

  function tellConfirmed({ note, store }: NoteEdit, outcome: SaveOutcome) {
    const { start, draft } = store.getState()
    const hasChanged = hasTextChanged(note, start, draft)
    if (hasChanged || outcome === 'saved') refreshVisitOfNote({ visitId })
    if (!hasChanged) return
    toast.success(t('noteEditing.changesSaved'))
    void reportNoteEdited(visitId, note, start, draft)
  }

  /** A section that was blank at the start keeps what it has: the backend takes no blank one. */
  async function revertEdit(): Promise<boolean> {
    const edit = current()
    if (!edit) return true
    const outcome = await edit.revert()
    if (outcome === 'over') return false
    if (isFailure(outcome) && outcome !== 'blankSection') {
      edit.goOn(NOTE_SAVE_STATUS.FAILED)
      toast.error(t('noteEditing.discardFailed'))
      return false
    }
    closeEdit()
    if (outcome !== 'unchanged') refreshVisitOfNote({ visitId })
    return true
  }

  return {
    visitId,
    store,
    startEdit,
    closeEdit,
    confirmEdit,
    revertEdit,
    editBody: (edit: (newest: string) => string) => current()?.change(({ body }) => ({ body: edit(body) })),
    setSectionContent: (id: number, content: string) =>
      current()?.change(({ sections }) => ({ sections: { ...sections, [id]: content } })),
    applyAiEdits: (edits: NoteChange, instructions: string[]) =>
      current()?.change((draft) => withChange(draft, edits), instructions),
    flush: async () => current()?.flush(),
    missingSave: () => current()?.missingSave() ?? null,
    /** Lasts as long as the page shows the note; an edit that is left open ends when it is saved. */
    open() {
      current()?.resume()
      for (const sent of interruptedIn(visitId)) void keepStored(sent, backend)
      const stopWatching = focusManager.subscribe((isFocused) => {
        if (isFocused) current()?.follow()
      })
      return () => {
        stopWatching()
        current()?.leave()
      }
    },
  }
}
