import type { Steps } from './events'
import { AUTO_SAVE_STATUS, type LiveVisit } from './records'

type Notes = Pick<LiveVisit, 'personalNotes' | 'savedPersonalNotes'>

export const hasUnsavedNotes = ({ personalNotes, savedPersonalNotes }: Notes) =>
  personalNotes !== savedPersonalNotes

/** Nothing is called saved while typed notes are still to be sent. */
const statusOnceSaved = (notes: Notes) =>
  hasUnsavedNotes(notes) ? AUTO_SAVE_STATUS.SAVING : AUTO_SAVE_STATUS.SAVED

export const notesSteps: Steps<'notesTyped' | 'notesLoaded' | 'notesSaved' | 'autoSaveStatusChanged'> = {
  notesTyped: (_, { text, source }) => ({
    personalNotes: text,
    personalNotesSource: source,
    autoSaveStatus: AUTO_SAVE_STATUS.SAVING,
  }),
  notesLoaded: (_, { text }) => ({ personalNotes: text, savedPersonalNotes: text }),
  notesSaved: ({ personalNotes }, { text: savedPersonalNotes }) => ({
    savedPersonalNotes,
    autoSaveStatus: statusOnceSaved({ personalNotes, savedPersonalNotes }),
  }),
  autoSaveStatusChanged: (live, { status }) => ({
    autoSaveStatus: status === AUTO_SAVE_STATUS.SAVED ? statusOnceSaved(live) : status,
  }),
}
