import type { Source } from '@desktop/analytics-source'
import {
  AUTO_SAVE_STATUS,
  hasUnsavedNotes,
  type AutoSaveStatus,
  type SavedNotes,
  type TakeStep,
} from './records'

/** Nothing is called saved while typed notes are still to be sent. */
const statusOnceSaved = (notes: Parameters<typeof hasUnsavedNotes>[0]) =>
  hasUnsavedNotes(notes) ? AUTO_SAVE_STATUS.SAVING : AUTO_SAVE_STATUS.SAVED

/** Without a connection the same text is sent again and again. */
const MOST_UNANSWERED = 20

export const notesSteps = <Taken>(take: TakeStep<Taken>) => ({
  setPersonalNotes: (text: string, source: Source) =>
    take(() => ({
      personalNotes: text,
      personalNotesSource: source,
      autoSaveStatus: AUTO_SAVE_STATUS.SAVING,
    })),
  seedPersonalNotes: (text: string) =>
    take(({ saved }) => ({ personalNotes: text, saved: { ...saved, personalNotes: text } })),
  markPersonalNotesSent: (text: string) =>
    take(({ unansweredNotes }) => ({
      unansweredNotes: [...unansweredNotes, text].slice(-MOST_UNANSWERED),
    })),
  markPersonalNotesSaved: (notes: SavedNotes) =>
    take(({ personalNotes, unansweredNotes, ...live }) => {
      const saved = { ...live.saved, ...notes }
      const answered = unansweredNotes.lastIndexOf(notes.personalNotes)
      return {
        saved,
        unansweredNotes: unansweredNotes.filter((_, index) => index !== answered),
        autoSaveStatus: statusOnceSaved({ personalNotes, saved }),
      }
    }),
  setAutoSaveStatus: (status: AutoSaveStatus) =>
    take((live) => ({ autoSaveStatus: status === AUTO_SAVE_STATUS.SAVED ? statusOnceSaved(live) : status })),
})
