import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import type { Source } from '@desktop/analytics-source'

interface SavedNotes {
  notes: string
  /** What they took the place of. */
  before: string
  source: Source
}

/** Reports the first notes of a visit, once. */
export function createNotesReport() {
  const visitsWithNotes = new Set<number>()
  return (visitId: number, { notes, before, source }: SavedNotes) => {
    const isFirst = before.trim() === '' && !visitsWithNotes.has(visitId)
    if (isFirst && notes.trim() === '') return
    visitsWithNotes.add(visitId)
    if (isFirst) track(ANALYTICS_EVENT.MANUAL_NOTE_ADDED, { visit_id: visitId, source })
  }
}
