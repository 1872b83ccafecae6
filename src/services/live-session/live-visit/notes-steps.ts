import type { Steps } from './events'
import { AUTO_SAVE_STATUS, hasUnsavedNotes } from './records'

/** Nothing is called saved while typed notes are still to be sent. */
const statusOnceSaved = (notes: Parameters<typeof hasUnsavedNotes>[0]) =>
  hasUnsavedNotes(notes) ? AUTO_SAVE_STATUS.SAVING : AUTO_SAVE_STATUS.SAVED

/** Without a connection the same text is sent again and again. */
const MOST_UNANSWERED = 20

export const notesSteps: Steps<
  'notesTyped' | 'notesLoaded' | 'notesSent' | 'notesSaved' | 'autoSaveStatusChanged'
> = {
  notesTyped: (_, { text, source }) => ({
    personalNotes: text,
    personalNotesSource: source,
    autoSaveStatus: AUTO_SAVE_STATUS.SAVING,
  }),
  notesLoaded: ({ saved }, { text }) => ({ personalNotes: text, saved: { ...saved, personalNotes: text } }),
  notesSent: ({ unansweredNotes }, { text }) => ({
    unansweredNotes: [...unansweredNotes, text].slice(-MOST_UNANSWERED),
  }),
  notesSaved: ({ personalNotes, unansweredNotes, ...live }, { notes }) => {
    const saved = { ...live.saved, ...notes }
    const answered = unansweredNotes.lastIndexOf(notes.personalNotes)
    return {
      saved,
      unansweredNotes: unansweredNotes.filter((_, index) => index !== answered),
      autoSaveStatus: statusOnceSaved({ personalNotes, saved }),
    }
  },
  autoSaveStatusChanged: (live, { status }) => ({
    autoSaveStatus: status === AUTO_SAVE_STATUS.SAVED ? statusOnceSaved(live) : status,
  }),
}
