/*
 * Steps for the typed notes, which keep the text, what is known of the stored copy and the
 * autosave status in line with each other. Each hands its change to `take`, so the caller decides
 * how it is applied.
 */
import { joinStored, knownText, withRead, type HeldText } from '@/services/autosave/records'
import type { Source } from '@desktop/analytics-source'
import {
  AUTO_SAVE_STATUS,
  hasUnsavedNotes,
  type AutoSaveStatus,
  type LiveVisit,
  type TakeStep,
  type TypedNotes,
} from './records'

/** Nothing is called saved while typed notes are still to be sent. */
const statusOnceSaved = (notes: TypedNotes) =>
  hasUnsavedNotes(notes) ? AUTO_SAVE_STATUS.SAVING : AUTO_SAVE_STATUS.SAVED

/** The notes with what others have changed in the stored ones. */
export function withStoredNotes({ personalNotes, knownNotes }: TypedNotes, stored: string, now: number) {
  const read = { stored, known: knownNotes, at: now }
  return { personalNotes: joinStored(personalNotes, read).text, knownNotes: withRead(read) }
}

export const notesSteps = <Taken>(take: TakeStep<Taken>) => ({
  // `knownNotes` stays as it is, because typing tells nothing new about what is stored.
  setPersonalNotes: (text: string, source: Source) =>
    take(() => ({
      personalNotes: text,
      personalNotesSource: source,
      autoSaveStatus: AUTO_SAVE_STATUS.SAVING,
    })),
  seedPersonalNotes: (text: string) => take(() => ({ personalNotes: text, knownNotes: knownText(text) })),
  /** What their autosave has heard of them. */
  holdNotes: ({ text, known }: HeldText) =>
    take(() => {
      const notes = { personalNotes: text, knownNotes: known }
      // Judged by the incoming pair, as the live state still holds the previous text.
      return { ...notes, autoSaveStatus: statusOnceSaved(notes) }
    }),
  // The other saved fields must be copied along, since state is merged only at the top level.
  // `withStored` compares this time with that of a visit it reads, to pass over older notes.
  markNotesSaved: ({ updatedAt }: Pick<LiveVisit['saved'], 'updatedAt'>) =>
    take(({ saved }) => ({ saved: { ...saved, updatedAt } })),
  setAutoSaveStatus: (status: AutoSaveStatus) =>
    take((live) => ({ autoSaveStatus: status === AUTO_SAVE_STATUS.SAVED ? statusOnceSaved(live) : status })),
})
