import { toast } from 'sonner'
import { createStore } from 'zustand/vanilla'
import { isApiClientError, isMaintenanceError } from '@/config/api'
import { reportNoteSaveUnreachable } from '@/config/error-reports'
import { t } from '@/i18n'
import type { Note } from '@/services/visits'
import type { AiEditOrigin, NoteAddress } from '../api'
import type { NoteChange } from '../content/apply-edits'
import { refreshVisitOfNote } from '../note-cache'
import { createDebouncedCall } from './debounced-call'
import {
  hasTextChanged,
  isLegacyTailoredNote,
  knownAfterLoss,
  NO_TEXT,
  sectionsById,
  textOfNote,
  type KnownNoteText,
  type NoteText,
} from './note-text'
import { reportNoteEdited } from './report-edit'
import { planSave } from './save-plan'
import { NOTE_SAVE_STATUS, SAVE_FAILURE_TEXT, type NoteSaveStatus, type SaveFailure } from './save-status'

/**
 * Edits one note of a visit at a time and saves it by itself. Every save goes through one chain: a save waits for
 * the one before it and then sends the newest text. An edit has a number, so what comes back after its end changes
 * nothing. An edit that the backend could not be told of goes on trying, also when its page is gone.
 */

const AUTOSAVE = { restMs: 2_000, mostMs: 10_000 }
const OFFLINE_RETRY_MS = 10_000

interface NoteEditorState {
  /** The note as it was when the edit began; null while none is edited. */
  note: Note | null
  start: NoteText
  draft: NoteText
  saved: KnownNoteText
  isSaving: boolean
  saveStatus: NoteSaveStatus
  busyAction: 'confirm' | 'revert' | null
}

const NOT_EDITING: NoteEditorState = {
  note: null,
  start: NO_TEXT,
  draft: NO_TEXT,
  saved: NO_TEXT,
  isSaving: false,
  saveStatus: NOTE_SAVE_STATUS.IDLE,
  busyAction: null,
}

type SaveOutcome = 'unchanged' | 'saved' | SaveFailure

const isFailure = (outcome: SaveOutcome): outcome is SaveFailure =>
  outcome !== 'unchanged' && outcome !== 'saved'

interface NoteSave extends NoteAddress {
  change: NoteChange
  options?: AiEditOrigin
}

interface NoteEditorDeps {
  visitId: number
  save: (update: NoteSave) => Promise<unknown>
}

export type NoteEditor = ReturnType<typeof createNoteEditor>

export function createNoteEditor({ visitId, save }: NoteEditorDeps) {
  const store = createStore<NoteEditorState>(() => NOT_EDITING)
  const set = store.setState
  let edit = 0
  let chain: Promise<unknown> = Promise.resolve()
  let savesByItself = false
  let isUnreachableReported = false
  /** Followed by changes that no revision names yet. */
  let pendingInstructions: string[] = []
  let networkWait = new AbortController()
  let isPageGone = false

  const autosave = createDebouncedCall(() => void saveByItself(), AUTOSAVE)

  const hasUnsavedText = () => {
    const { note, saved, draft } = store.getState()
    return note !== null && hasTextChanged(note, saved, draft)
  }

  /** The chosen text is the one that stands there when its turn comes. */
  function queueSave(chosen: 'draft' | 'start') {
    const edited = edit
    const run = chain.then(() => (edited === edit ? saveNow(chosen) : 'unchanged'))
    chain = run
    return run
  }

  async function saveNow(chosen: 'draft' | 'start'): Promise<SaveOutcome> {
    const { note, saved, [chosen]: text } = store.getState()
    if (!note) return 'unchanged'
    const plan = planSave(note, saved, text)
    if (!('change' in plan)) return plan.outcome
    if (!navigator.onLine) return 'offline'

    const edited = edit
    const instructions = chosen === 'draft' ? pendingInstructions : []
    set({ isSaving: true, saveStatus: NOTE_SAVE_STATUS.SAVING })
    try {
      await save({ visitId, noteId: note.id, change: plan.change, options: originOf(instructions) })
    } catch (error) {
      return edited === edit ? saveFailed(error) : 'unchanged'
    }
    if (edited !== edit) return 'unchanged'
    pendingInstructions = pendingInstructions.filter((each) => !instructions.includes(each))
    set({ isSaving: false, saved: plan.savedText })
    return plan.outcome
  }

  function saveFailed(error: unknown): SaveFailure {
    set({ isSaving: false })
    if (!isUnreachable(error)) {
      pendingInstructions = []
      return 'failed'
    }
    set(({ saved }) => ({ saved: knownAfterLoss(saved) }))
    if (navigator.onLine && !isUnreachableReported) {
      isUnreachableReported = true
      reportNoteSaveUnreachable(error)
    }
    return 'offline'
  }

  async function saveByItself() {
    if (!savesByItself) return
    const edited = edit
    const outcome = await queueSave('draft')
    if (edited !== edit) return
    if (isPageGone && outcome !== 'offline') closeEdit()
    else if (isFailure(outcome)) showStatus(outcome)
    else if (hasUnsavedText()) showStatus(NOTE_SAVE_STATUS.SAVING) // typed meanwhile
    else if (outcome === 'saved' || store.getState().saveStatus !== NOTE_SAVE_STATUS.IDLE) {
      showStatus(NOTE_SAVE_STATUS.SAVED)
    }
  }

  function showStatus(saveStatus: NoteSaveStatus) {
    set({ saveStatus })
    networkWait.abort()
    if (saveStatus !== NOTE_SAVE_STATUS.OFFLINE) return
    networkWait = new AbortController()
    const { signal } = networkWait
    const retry = () => {
      networkWait.abort()
      void saveByItself()
    }
    const timer = setTimeout(retry, OFFLINE_RETRY_MS)
    signal.addEventListener('abort', () => clearTimeout(timer))
    window.addEventListener('online', retry, { signal })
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
    networkWait.abort()
    edit += 1
    savesByItself = false
    pendingInstructions = []
    set(NOT_EDITING)
  }

  function startEdit(note: Note) {
    closeEdit()
    const text = textOfNote(note)
    savesByItself = !isLegacyTailoredNote(note)
    isUnreachableReported = false
    set({ note, start: text, draft: text, saved: text })
  }

  async function confirmEdit({ id }: Pick<Note, 'id'>): Promise<boolean> {
    if (store.getState().note?.id !== id) return false
    const edited = edit
    autosave.cancel()
    savesByItself = true
    set({ busyAction: 'confirm' })
    let hasSaved = false
    let outcome: SaveOutcome
    do {
      outcome = await queueSave('draft')
      hasSaved ||= outcome === 'saved'
    } while (outcome === 'saved' && hasUnsavedText()) // typed meanwhile
    if (edited !== edit) return false
    if (isFailure(outcome)) {
      set({ busyAction: null })
      showStatus(outcome)
      toast.error(t(SAVE_FAILURE_TEXT[outcome]))
      return false
    }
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
    const edited = edit
    autosave.cancel()
    set({ busyAction: 'revert' })
    const outcome = await queueSave('start')
    if (edited !== edit) return false
    if (isFailure(outcome) && outcome !== 'blankSection') {
      set({ busyAction: null })
      showStatus(NOTE_SAVE_STATUS.FAILED)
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
    setEditedBody: (body: string) => change(() => ({ body })),
    setSectionContent: (id: number, content: string) =>
      change(({ sections }) => ({ sections: { ...sections, [id]: content } })),
    /** The instructions join the note's history with the save. */
    applyAiEdits: (edits: NoteChange, instructions: string[]) => {
      pendingInstructions = [...new Set([...pendingInstructions, ...instructions])]
      if ('body' in edits) change(() => edits)
      else change(({ sections }) => ({ sections: { ...sections, ...sectionsById(edits.sections) } }))
    },
    /** Saves now what waits for its turn. */
    async flush() {
      autosave.flush()
      await chain
    },
    /** What is typed and not saved, for a page that has no time left; null when nothing is missing. */
    missingSave(): NoteSave | null {
      const { note, saved, draft } = store.getState()
      const plan = note && savesByItself ? planSave(note, saved, draft) : undefined
      if (!note || !plan || !('change' in plan)) return null
      return { visitId, noteId: note.id, change: plan.change, options: originOf(pendingInstructions) }
    },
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

const originOf = (instructions: string[]): AiEditOrigin | undefined =>
  instructions.length > 0 ? { instructions, source: 'ai_edit' } : undefined

/** Maintenance answers, but has not looked at the note. */
const isUnreachable = (error: unknown) =>
  !navigator.onLine || isMaintenanceError(error) || (isApiClientError(error) && !error.response)
