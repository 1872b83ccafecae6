import { focusManager } from '@tanstack/react-query'
import { toast } from 'sonner'
import { createStore } from 'zustand/vanilla'
import { t } from '@/i18n'
import { createAutosave, type SaveOutcome as AutosaveOutcome } from '@/services/autosave'
import type { Note } from '@/services/visits'
import type { NoteChange } from '../content/apply-edits'
import { refreshVisitOfNote } from '../note-cache'
import { changeBackToNewest, interruptedIn, keepInTab, keepStored, takeEnded } from './late-saves'
import {
  createNoteSaver,
  NOT_EDITING,
  type NoteEditorState,
  type NoteSave,
  type SaveOutcome,
} from './note-saver'
import { hasTextChanged, isLegacyTailoredNote, textOfNote, withChange, type NoteText } from './note-text'
import { reportNoteEdited } from './report-edit'
import { NOTE_SAVE_STATUS, SAVE_FAILURE_TEXT, type NoteSaveStatus, type SaveFailure } from './save-status'

/**
 * Edits one note of a visit at a time and saves it by itself. An edit that the backend could not be told of goes on
 * trying, also when its page is gone.
 */

const isFailure = (outcome: SaveOutcome): outcome is SaveFailure =>
  outcome !== 'unchanged' && outcome !== 'saved'

interface NoteEditorDeps {
  visitId: number
  send: (save: NoteSave) => Promise<unknown>
  /** The same in a request that outlives the page. */
  sendOnLeave: (save: NoteSave) => Promise<unknown>
  /** As the backend holds it now. */
  readNote: (noteId: number) => Promise<Note | undefined>
}

export type NoteEditor = ReturnType<typeof createNoteEditor>

export function createNoteEditor({ visitId, send, sendOnLeave, readNote }: NoteEditorDeps) {
  const store = createStore<NoteEditorState>(() => NOT_EDITING)
  const set = store.setState
  const saver = createNoteSaver({ visitId, store, send })
  const autosave = createAutosave({ save: saveByItself, saveOnLeave })
  let savesByItself = false
  let isPageGone = false

  async function saveByItself(): Promise<AutosaveOutcome> {
    if (!savesByItself) return 'refused'
    if (store.getState().busyAction === 'revert') return 'unreachable' // needed once more if that fails
    const isGoingOn = saver.watchEdit()
    const isLastText = isPageGone // a save that began before may lack the last words
    const outcome = await saver.save('draft')
    if (!isGoingOn()) return 'saved'
    if (isPageGone && isLastText && outcome !== 'offline') {
      closeEdit()
      if (isFailure(outcome)) toast.error(t('noteEditing.lastWordsRefused'))
    } else if (isFailure(outcome)) set({ saveStatus: outcome })
    else if (saver.hasUnsavedText()) set({ saveStatus: NOTE_SAVE_STATUS.SAVING }) // typed meanwhile
    else if (outcome === 'saved' || store.getState().saveStatus !== NOTE_SAVE_STATUS.IDLE) {
      set({ saveStatus: NOTE_SAVE_STATUS.SAVED })
    }
    if (outcome === 'offline') return 'unreachable'
    return isFailure(outcome) ? 'refused' : 'saved'
  }

  const missingSave = () => (savesByItself ? saver.missingSave() : null)

  function saveOnLeave() {
    const missing = missingSave()
    if (missing) {
      void sendOnLeave(missing).catch(() => {})
      const { start, saved } = store.getState()
      // It may arrive late or never. Then the note says what was saved before.
      saver.expectLate([saver.wantedText(), { ...start, ...saved }])
    }
    const sent = saver.sentNote()
    if (sent) keepInTab(sent)
  }

  function change(part: (draft: NoteText) => Partial<NoteText>) {
    const { note, draft, saveStatus } = store.getState()
    if (!note) return
    set({ draft: { ...draft, ...part(draft) } })
    const isCalm = saveStatus === NOTE_SAVE_STATUS.IDLE || saveStatus === NOTE_SAVE_STATUS.SAVED
    if (savesByItself && isCalm) set({ saveStatus: NOTE_SAVE_STATUS.SAVING })
    autosave.changed()
  }

  function closeEdit() {
    autosave.drop()
    const sent = saver.endEdit()
    savesByItself = false
    set(NOT_EDITING)
    if (sent) void keepStored(sent, { readNote, send })
  }

  function startEdit(note: Note) {
    closeEdit()
    const stored = textOfNote(note)
    const before = takeEnded(note.id)
    const newer = before && changeBackToNewest(note, before)
    const text = newer ? withChange(stored, newer) : stored
    savesByItself = !isLegacyTailoredNote(note)
    set({ note, start: text, draft: text, saved: stored })
    saver.expectLate(before?.older ?? [])
    if (newer) change(() => text)
    void takeStoredText()
  }

  /** Another window may have changed the note since this page read it. What was typed here and not saved stays. */
  async function takeStoredText() {
    const { note: edited, draft: readFor } = store.getState()
    if (!edited || saver.hasUnsavedText() || saver.sentNote()) return
    const isGoingOn = saver.watchEdit()
    const note = await readNote(edited.id).catch(() => undefined)
    const { start, draft, saved } = store.getState()
    if (!note || !isGoingOn() || draft !== readFor) return
    const text = textOfNote(note)
    if (!hasTextChanged(note, saved, text)) return
    set({ note, start: draft === start ? text : start, draft: text, saved: text })
  }

  function endFailed(saveStatus: NoteSaveStatus, message: string) {
    set({ busyAction: null, saveStatus })
    if (saveStatus === NOTE_SAVE_STATUS.OFFLINE) autosave.changed()
    toast.error(message)
    return false
  }

  async function confirmEdit({ id }: Pick<Note, 'id'>): Promise<boolean> {
    if (store.getState().note?.id !== id) return false
    const isGoingOn = saver.watchEdit()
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
      change((draft) => withChange(draft, edits))
    },
    /** Saves now what waits for its turn. */
    async flush() {
      await autosave.flush()
      await saver.settled()
    },
    missingSave,
    /** Lasts as long as the page shows the note; an edit that is left open ends when it is saved. */
    open() {
      isPageGone = false
      for (const sent of interruptedIn(visitId)) void keepStored(sent, { readNote, send })
      const stopWatching = focusManager.subscribe((isFocused) => {
        if (isFocused) void takeStoredText()
      })
      return () => {
        stopWatching()
        isPageGone = true
        if (!savesByItself) {
          closeEdit()
          return
        }
        autosave.changed()
        void autosave.leave()
      }
    },
  }
}
