import { watchForLateSaves } from '@/services/autosave'
import { fetchVisit, storeVisit, visitMutations } from '@/services/visits'
import type { LiveVisit } from '../live-visit/records'

/** What the notes of sessions that have just ended are to say. */
const wanted = new Map<number, string>()

/** Typed after the end. */
export function notesEdited(visitId: number, text: string) {
  if (wanted.has(visitId)) wanted.set(visitId, text)
}

/** The end of a session brings its newest notes, but a save from before may arrive later. */
export async function keepNewestNotes(
  live: Pick<LiveVisit, 'visitId' | 'personalNotes' | 'unansweredNotes'>,
) {
  const { visitId, personalNotes, unansweredNotes } = live
  if (visitId === null || unansweredNotes.length === 0) return
  wanted.set(visitId, personalNotes)
  await watchForLateSaves(async () => {
    const stored = (await fetchVisit(visitId)).personalNotes ?? ''
    const newest = wanted.get(visitId) ?? stored
    if (stored === newest || !unansweredNotes.includes(stored)) return
    storeVisit(await visitMutations.update({ id: visitId, personalNotes: newest }))
  })
  wanted.delete(visitId)
}
