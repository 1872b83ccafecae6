import type { StoreApi } from 'zustand/vanilla'
import { isLineFailure } from '@/config/backend/failure-class'
import { reportNoteSaveUnreachable } from '@/config/monitoring/error-reports'
import type { Note } from '@/services/visits'
import type { AiEditOrigin, NoteAddress } from '../api'
import type { NoteChange } from '../content/apply-edits'
import type { SentNote } from './late-saves'
import { hasTextChanged, knownAfterLoss, NO_TEXT, type KnownNoteText, type NoteText } from './note-text'
import { planSave } from './save-plan'
import { NOTE_SAVE_STATUS, type NoteSaveStatus, type SaveFailure } from './save-status'

/**
 * Sends what was edited to the backend. Every save goes through one chain: it waits for the one before it and then
 * sends the newest text. What comes back after the end of its edit changes nothing.
 */

export interface NoteEditorState {
  /** The note as it was when the edit began; null while none is edited. */
  note: Note | null
  start: NoteText
  draft: NoteText
  saved: KnownNoteText
  isSaving: boolean
  saveStatus: NoteSaveStatus
  busyAction: 'confirm' | 'revert' | null
}

export const NOT_EDITING: NoteEditorState = {
  note: null,
  start: NO_TEXT,
  draft: NO_TEXT,
  saved: NO_TEXT,
  isSaving: false,
  saveStatus: NOTE_SAVE_STATUS.IDLE,
  busyAction: null,
}

export type SaveOutcome = 'unchanged' | 'saved' | SaveFailure

export interface NoteSave extends NoteAddress {
  change: NoteChange
  options?: AiEditOrigin
}

interface NoteSaverDeps {
  visitId: number
  store: StoreApi<NoteEditorState>
  send: (save: NoteSave) => Promise<unknown>
}

export function createNoteSaver({ visitId, store, send }: NoteSaverDeps) {
  let edit = 0
  let chain: Promise<unknown> = Promise.resolve()
  let isUnreachableReported = false
  /** Sent without an answer: they may still arrive. */
  let unanswered: NoteText[] = []
  let sending: NoteText | null = null
  /** Followed by changes that no revision names yet. */
  let instructions: string[] = []

  /** Null when every save was answered. */
  function sentNote(newest: KnownNoteText): SentNote | null {
    const { note, isSaving } = store.getState()
    const older = isSaving && sending ? [...unanswered, sending] : unanswered
    return note && older.length > 0 ? { visitId, noteId: note.id, newest, older } : null
  }

  /** Tells later whether the edit of this moment still goes on. */
  function watchEdit() {
    const watched = edit
    return () => watched === edit
  }

  async function saveNow(chosen: 'draft' | 'start'): Promise<SaveOutcome> {
    const { note, saved, [chosen]: text } = store.getState()
    if (!note) return 'unchanged'
    const plan = planSave(note, saved, text)
    if (!('change' in plan)) return plan.outcome
    if (!navigator.onLine) return 'offline'

    const isGoingOn = watchEdit()
    const followed = chosen === 'draft' ? instructions : []
    sending = text
    store.setState({ isSaving: true, saveStatus: NOTE_SAVE_STATUS.SAVING })
    try {
      await send({ visitId, noteId: note.id, change: plan.change, options: originOf(followed) })
    } catch (error) {
      return isGoingOn() ? saveFailed(error, text) : 'unchanged'
    }
    if (!isGoingOn()) return 'unchanged'
    instructions = instructions.filter((each) => !followed.includes(each))
    store.setState({ isSaving: false, saved: plan.savedText })
    return plan.outcome
  }

  function saveFailed(error: unknown, text: NoteText): SaveFailure {
    store.setState({ isSaving: false })
    if (navigator.onLine && !isLineFailure(error)) {
      instructions = []
      return 'failed'
    }
    unanswered.push(text)
    store.setState(({ saved }) => ({ saved: knownAfterLoss(saved) }))
    if (navigator.onLine && !isUnreachableReported) {
      isUnreachableReported = true
      reportNoteSaveUnreachable(error)
    }
    return 'offline'
  }

  return {
    watchEdit,
    /** Saves of an earlier edit may still arrive in this one. */
    expectLate: (older: readonly NoteText[]) => void unanswered.push(...older),
    /** Gives what has to stay stored, if anything may still take its place. */
    endEdit(): SentNote | null {
      const sent = sentNote(store.getState().saved)
      edit += 1
      instructions = []
      unanswered = []
      isUnreachableReported = false
      return sent
    },
    wantedText: () => wantedText(store.getState()),
    sentNote: () => sentNote(wantedText(store.getState())),
    /** The chosen text is the one that stands there when its turn comes. */
    save(chosen: 'draft' | 'start'): Promise<SaveOutcome> {
      const isGoingOn = watchEdit()
      const run = chain.then(() => (isGoingOn() ? saveNow(chosen) : 'unchanged'))
      chain = run
      return run
    },
    /** Done when every save has been answered. */
    settled: () => chain,
    hasUnsavedText() {
      const { note, saved, draft } = store.getState()
      return note !== null && hasTextChanged(note, saved, draft)
    },
    /** The instructions join the note's history with the next save. */
    addInstructions(followed: string[]) {
      instructions = [...new Set([...instructions, ...followed])]
    },
    /** What a page has to send that has no time left; null when nothing is missing. */
    missingSave(): NoteSave | null {
      const { note, saved } = store.getState()
      const plan = note && planSave(note, saved, wantedText(store.getState()))
      if (!plan || !('change' in plan)) return null
      return { visitId, noteId: note.id, change: plan.change, options: originOf(instructions) }
    },
  }
}

/** What the note is to say: how it was at the start, once that is to come back. */
const wantedText = ({ busyAction, start, draft }: NoteEditorState) =>
  busyAction === 'revert' ? start : draft

const originOf = (instructions: string[]): AiEditOrigin | undefined =>
  instructions.length > 0 ? { instructions, source: 'ai_edit' } : undefined
