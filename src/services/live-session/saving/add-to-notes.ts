import { personalNotesToText, withFormatOf } from '@/services/notes'
import { fetchVisit, storeVisit, isOverVisitStatus, visitMutations } from '@/services/visits'
import { SOURCE } from '@desktop/analytics-source'
import { getLiveVisitState } from '../live-visit/live-visit-store'

/** For lines that came too late for a place of their own. */
export async function addToSessionNotes(visitId: number, lines: string) {
  const { visitStatus, personalNotes, setPersonalNotes, ...live } = getLiveVisitState()
  if (live.visitId === visitId && !isOverVisitStatus(visitStatus)) {
    setPersonalNotes(below(personalNotes, lines), SOURCE.APP)
    return
  }
  const stored = (await fetchVisit(visitId)).personalNotes ?? ''
  const notes = withFormatOf(stored, below(personalNotesToText(stored), lines))
  storeVisit(await visitMutations.update({ id: visitId, personalNotes: notes }))
}

const below = (notes: string, lines: string) => (notes.trim() ? `${notes}\n${lines}` : lines)
