import { createStore } from 'zustand/vanilla'
import { isConnectionFailure, isUnreachable } from '@/config/backend/failure-class'
import { reportNoteSaveUnreachable } from '@/config/monitoring/error-reports'
import type { Note } from '@/services/visits'
import type { NoteBackend, NoteSave, SentNote } from './late-saves'
import { NO_TEXT, textOfNote, type NoteText } from './note-text'
import { planSave } from './save-plan'
import type { SaveFailure } from './save-status'
import type { Meeting } from './take-over'

interface StoredNoteOptions extends NoteBackend {
  visitId: number
  note: Note
  /** Sent by an earlier edit. It may still arrive. */
  late: readonly NoteText[]
}

/** What the backend holds of a note that is edited, as far as this page has heard, and what was sent there. */
export class StoredNote {
  readonly store
  private unanswered: NoteText[]
  private isUnreachableReported = false

  constructor(private readonly options: StoredNoteOptions) {
    this.store = createStore(() => ({
      text: textOfNote(options.note),
      /** The last save got no answer, so the backend may hold something else. */
      isUnsure: false,
      isSaving: false,
    }))
    this.unanswered = [...options.late]
  }

  /** What another device has stored since. Null when nobody knows better, `offline` when nobody could say. */
  async read(): Promise<Meeting | 'offline' | null> {
    const { readNote, note } = this.options
    try {
      const stored = await readNote(note.id)
      if (!stored) return null // it is deleted, and the backend will say so
      const { text: before } = this.store.getState()
      this.heard(textOfNote(stored))
      return { before, stored: textOfNote(stored), sent: this.unanswered }
    } catch (error) {
      return isUnreachable(error) ? 'offline' : null
    }
  }

  /** What a save of this text has to send. */
  missing(text: NoteText) {
    const { text: stored, isUnsure } = this.store.getState()
    return planSave(this.options.note, isUnsure ? NO_TEXT : stored, text)
  }

  /** The same for a page that has no time to wait for an answer. */
  missingSave(text: NoteText, instructions: string[]): NoteSave | null {
    const plan = this.missing(text)
    return 'change' in plan ? this.saveOf(plan.change, instructions) : null
  }

  async write(text: NoteText, instructions: string[]): Promise<'unchanged' | 'saved' | SaveFailure> {
    const plan = this.missing(text)
    if (!('change' in plan)) return plan.outcome
    const sent = { ...text }
    this.unanswered.push(sent)
    this.store.setState({ isSaving: true })
    try {
      await this.options.send(this.saveOf(plan.change, instructions))
    } catch (error) {
      this.store.setState({ isSaving: false })
      if (!navigator.onLine || isConnectionFailure(error)) return this.answerLost(error)
      this.answered(sent)
      return 'failed'
    }
    this.answered(sent)
    this.heard(plan.savedText)
    this.store.setState({ isSaving: false })
    return plan.outcome
  }

  /** What has to stay stored, if anything may still take its place. */
  sentNote(newest: NoteText | null): SentNote | null {
    const { visitId, note } = this.options
    return this.unanswered.length > 0 ? { visitId, noteId: note.id, newest, older: this.unanswered } : null
  }

  /** The saves of these texts may arrive late or never. */
  expectLate(...texts: NoteText[]) {
    this.unanswered.push(...texts)
  }

  private heard(text: NoteText) {
    this.store.setState({ text, isUnsure: false })
  }

  private answered(sent: NoteText) {
    this.unanswered = this.unanswered.filter((each) => each !== sent)
  }

  private answerLost(error: unknown) {
    this.store.setState({ isUnsure: true })
    if (navigator.onLine && !this.isUnreachableReported) {
      this.isUnreachableReported = true
      reportNoteSaveUnreachable(error)
    }
    return 'offline' as const
  }

  private saveOf(change: NoteSave['change'], instructions: string[]): NoteSave {
    const { visitId, note } = this.options
    const options = instructions.length > 0 ? ({ instructions, source: 'ai_edit' } as const) : undefined
    return { visitId, noteId: note.id, change, options }
  }
}
