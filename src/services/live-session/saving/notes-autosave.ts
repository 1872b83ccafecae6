import { createAutosave, saveOutcomeOf } from '@/services/autosave'
import { updateVisitOnLeave, VISIT_STATUS, type VisitDetail } from '@/services/visits'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'
import { hasUnsavedNotes, type LiveVisit } from '../live-visit/records'
import { takeInStored } from './add-to-stored'
import { createNotesReport } from './notes-report'

/**
 * Saves the notes that are typed during a visit. The last words for one may still be on their way when the next visit
 * is opened. Once the visit ends, its end carries the notes.
 */

interface Autosave {
  saveNotes: (visitId: number, text: string) => Promise<Pick<VisitDetail, 'updatedAt'>>
  /** Another window may type notes for a visit that this page has not opened. */
  activeVisitId: () => number | null
  signal: AbortSignal
}

export function startNotesAutosave({ saveNotes, activeVisitId, signal }: Autosave) {
  const reportNotesAdded = createNotesReport()
  let typed: ReturnType<typeof notesOf> | null = null

  function notesOf(visitId: number) {
    let newest: LiveVisit = getLiveVisitState()
    /** Unless another visit has taken its place. */
    function liveVisit() {
      const live = getLiveVisitState()
      return (live.visitId ?? visitId) === visitId ? live : undefined
    }
    async function save() {
      // Another device may have written some, too.
      await takeInStored(visitId)
      const notes = newest
      const { personalNotes } = notes
      liveVisit()?.markPersonalNotesSent(personalNotes)
      const { updatedAt } = await saveNotes(visitId, personalNotes)
      reportNotesAdded(visitId, notes)
      liveVisit()?.markPersonalNotesSaved({ personalNotes, updatedAt })
    }
    const autosave = createAutosave({
      save: () => saveOutcomeOf(save()),
      saveOnLeave: () => {
        const { personalNotes } = newest
        liveVisit()?.markPersonalNotesSent(personalNotes)
        void updateVisitOnLeave({ id: visitId, personalNotes }).catch(() => {})
      },
    })
    const change = (live: LiveVisit) => {
      newest = live
      autosave.changed()
    }
    return { visitId, change, leave: autosave.leave, drop: autosave.drop }
  }

  function leave() {
    void typed?.leave()
    typed = null
  }

  const unsubscribe = useLiveVisitStore.subscribe((live, before) => {
    const isSameVisit = live.visitId === before.visitId
    if (!isSameVisit) leave()
    const visitId = live.visitId ?? activeVisitId()
    if (visitId === null) return
    if (isWaiting(live) && (live.personalNotes !== before.personalNotes || !isWaiting(before))) {
      if (typed?.visitId !== visitId) leave()
      typed ??= notesOf(visitId)
      typed.change(live)
    }
    if (!isWaiting(live) && isWaiting(before) && isSameVisit) typed?.drop()
  })

  signal.addEventListener('abort', () => {
    unsubscribe()
    leave()
  })
}

const isWaiting = (live: LiveVisit) => hasUnsavedNotes(live) && live.visitStatus !== VISIT_STATUS.Completed
