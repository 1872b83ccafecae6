import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import type { LiveVisit } from '../live-visit/records'

/** Reports the first notes of a visit, once. */
export function createNotesReport() {
  const visitsWithNotes = new Set<number>()
  return (
    visitId: number,
    {
      personalNotes,
      personalNotesSource: source,
      saved,
    }: Pick<LiveVisit, 'personalNotes' | 'personalNotesSource' | 'saved'>,
  ) => {
    const isFirst = saved.personalNotes.trim() === '' && !visitsWithNotes.has(visitId)
    if (isFirst && personalNotes.trim() === '') return
    visitsWithNotes.add(visitId)
    if (isFirst) track(ANALYTICS_EVENT.MANUAL_NOTE_ADDED, { visit_id: visitId, source })
  }
}
