import type { Steps } from './events'
import { AUTO_SAVE_STATUS, hasUnsavedNotes } from './records'

/** Nothing is called saved while typed notes are still to be sent. */
const statusOnceSaved = (notes: Parameters<typeof hasUnsavedNotes>[0]) =>
  hasUnsavedNotes(notes) ? AUTO_SAVE_STATUS.SAVING : AUTO_SAVE_STATUS.SAVED

export const notesSteps: Steps<'notesTyped' | 'notesLoaded' | 'notesSaved' | 'autoSaveStatusChanged'> = {
  notesTyped: (_, { text, source }) => ({
    personalNotes: text,
    personalNotesSource: source,
    autoSaveStatus: AUTO_SAVE_STATUS.SAVING,
  }),
  notesLoaded: ({ saved }, { text }) => ({ personalNotes: text, saved: { ...saved, personalNotes: text } }),
  notesSaved: ({ personalNotes, ...live }, { text }) => {
    const saved = { ...live.saved, personalNotes: text }
    return { saved, autoSaveStatus: statusOnceSaved({ personalNotes, saved }) }
  },
  autoSaveStatusChanged: (live, { status }) => ({
    autoSaveStatus: status === AUTO_SAVE_STATUS.SAVED ? statusOnceSaved(live) : status,
  }),
}
