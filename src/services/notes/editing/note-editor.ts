import { toast } from 'sonner'
import { createStore } from 'zustand/vanilla'
import { t } from '@/i18n'
import type { Note } from '@/services/visits'
import type { NoteChange } from '../content/apply-edits'
import { refreshVisitOfNote } from '../note-cache'
import { createDebouncedCall } from './debounced-call'
import { createNetworkWait } from './network-wait'
import {
  createNoteSaver,
  NOT_EDITING,
  type NoteEditorState,
  type NoteSave,
  type SaveOutcome,
} from './note-saver'
import { hasTextChanged, isLegacyTailoredNote, sectionsById, textOfNote, type NoteText } from './note-text'
import { reportNoteEdited } from './report-edit'
import { NOTE_SAVE_STATUS, SAVE_FAILURE_TEXT, type NoteSaveStatus, type SaveFailure } from './save-status'

/**
 * Edits one note of a visit at a time and saves it by itself. An edit that the backend could not be told of goes on
 * trying, also when its page is gone.
 */

const AUTOSAVE = { restMs: 2_000, mostMs: 10_000 }

const isFailure = (outcome: SaveOutcome): outcome is SaveFailure =>
  outcome !== 'unchanged' && outcome !== 'saved'

interface NoteEditorDeps {
  visitId: number
  send: (save: NoteSave) => Promise<unknown>
}

export type NoteEditor = ReturnType<typeof createNoteEditor>

export function createNoteEditor({ visitId, send }: NoteEditorDeps) {
  const store = createStore<NoteEditorState>(() => NOT_EDITING)
  const set = store.setState
  const saver = createNoteSaver({ visitId, store, send })
  const autosave = createDebouncedCall(() => void saveByItself(), AUTOSAVE)
  const network = createNetworkWait(() => void saveByItself())
  let savesByItself = false
  let isPageGone = false

  async function saveByItself() {
    if (!savesByItself) return
    const isGoingOn = saver.watchEdit()
    const isLastText = isPageGone // a save that began before may lack the last words
    const outcome = await saver.save('draft')
    if (!isGoingOn()) return
    if (isPageGone && isLastText && outcome !== 'offline') closeEdit()
    else if (isFailure(outcome)) showStatus(outcome)
    else if (saver.hasUnsavedText()) showStatus(NOTE_SAVE_STATUS.SAVING) // typed meanwhile
    else if (outcome === 'saved' || store.getState().saveStatus !== NOTE_SAVE_STATUS.IDLE) {
      showStatus(NOTE_SAVE_STATUS.SAVED)
    }
  }

  function showStatus(saveStatus: NoteSaveStatus) {
    set({ saveStatus })
    if (saveStatus === NOTE_SAVE_STATUS.OFFLINE) network.start()
    else network.stop()
  }

  function change(part: (draft: NoteText) => Partial<NoteText>) {
    const { note, draft, saveStatus } = store.getState()
    if (!note) return
    set({ draft: { ...draft, ...part(draft) } })
    const isCalm = saveStatus === NOTE_SAVE_STATUS.IDLE || saveStatus === NOTE_SAVE_STATUS.SAVED
    if (savesByItself && isCalm) set({ saveStatus: NOTE_SAVE_STATUS.SAVING })
    autosave.schedule()
  }

  function closeEdit() {
    autosave.cancel()
    network.stop()
    saver.endEdit()
    savesByItself = false
    set(NOT_EDITING)
  }

  function startEdit(note: Note) {
    closeEdit()
    const text = textOfNote(note)
    savesByItself = !isLegacyTailoredNote(note)
    set({ note, start: text, draft: text, saved: text })
  }

  function endFailed(saveStatus: NoteSaveStatus, message: string) {
    set({ busyAction: null })
    showStatus(saveStatus)
    toast.error(message)
    return false
  }

  async function confirmEdit({ id }: Pick<Note, 'id'>): Promise<boolean> {
    if (store.getState().note?.id !== id) return false
    const isGoingOn = saver.watchEdit()
    autosave.cancel()
    savesByItself = true
    set({ busyAction: 'confirm' })
    let hasSaved = false
    let outcome: SaveOutcome
    do {
      outcome = await saver.save('draft')
      hasSaved ||= outcome === 'saved'
    } while (outcome === 'saved' && saver.hasUnsavedText()) // typed meanwhile
    if (!isGoingOn()) return false
    if (isFailure(outcome)) return endFailed(outcome, t(SAVE_FAILURE_TEXT[outcome]))

    const { note, start, draft } = store.getState()
    closeEdit()
    const hasChanged = note !== null && hasTextChanged(note, start, draft)
    if (hasChanged || hasSaved) refreshVisitOfNote({ visitId })
    if (hasChanged) {
      toast.success(t('noteEditing.changesSaved'))
      void reportNoteEdited(visitId, note, start, draft)
    }
    return true
  }

  /** A section that was blank at the start keeps what it has: the backend takes no blank one. */
  async function revertEdit(): Promise<boolean> {
    if (!store.getState().note) return true
    const isGoingOn = saver.watchEdit()
    autosave.cancel()
    set({ busyAction: 'revert' })
    const outcome = await saver.save('start')
    if (!isGoingOn()) return false
    if (isFailure(outcome) && outcome !== 'blankSection') {
      return endFailed(NOTE_SAVE_STATUS.FAILED, t('noteEditing.discardFailed'))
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
    setEditedBody: (body: string) => change(() => ({ body })),
    setSectionContent: (id: number, content: string) =>
      change(({ sections }) => ({ sections: { ...sections, [id]: content } })),
    applyAiEdits: (edits: NoteChange, instructions: string[]) => {
      saver.addInstructions(instructions)
      if ('body' in edits) change(() => edits)
      else change(({ sections }) => ({ sections: { ...sections, ...sectionsById(edits.sections) } }))
    },
    /** Saves now what waits for its turn. */
    async flush() {
      autosave.flush()
      await saver.settled()
    },
    missingSave: () => (savesByItself ? saver.missingSave() : null),
    /** Lasts as long as the page shows the note; an edit that is left open ends when it is saved. */
    open() {
      isPageGone = false
      return () => {
        isPageGone = true
        autosave.cancel()
        if (savesByItself) void saveByItself()
        else closeEdit()
      }
    },
  }
}
